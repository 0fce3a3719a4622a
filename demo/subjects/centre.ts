import type { Api } from '../api.ts'

/** What the my-centre tab's pages read and write. */
export default function centre(_api: Api) {}
