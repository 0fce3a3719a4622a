import missingPicture from './missingPicture.svg'

/** Puts a calm tile in place of a picture that can't be fetched: `<img @error="showMissing">`. */
export function showMissing({ target }: Event) {
  ;(target as HTMLImageElement).src = missingPicture
}
