import { fileUrl } from '@/services/files'

export const isVideo = (file: string) => file.includes('mp4')

/** What stands for a stored file: one picture for every video. */
export const coverOf = (file: string) => (isVideo(file) ? import.meta.env.VITE_VIDEO_PICTURE : fileUrl(file))
