/// <reference types="vite/client" />
// Vant describes its components to Vue's templates when its types are loaded.
import type {} from 'vant'

/**
 * Types the settings on import.meta.env by adding to Vite's own interfaces. The import above makes
 * this a module, so the additions need declare global to reach them.
 */
declare global {
  /** A setting that isn't named here doesn't compile. */
  interface ViteTypeOptions {
    /**
     * Vite's types look only at whether this key is there, so its own type doesn't matter.
     */
    strictImportMetaEnv: unknown
  }

  // Settings arrive as text, so a number or a flag has to be parsed where it is used. By default
  // Vite shows client code only names that start with VITE_, and their values end up in the built
  // files.
  interface ImportMetaEnv {
    readonly VITE_API_HOST: string
    readonly VITE_IMAGE_HOST: string
    readonly VITE_PLAYBACK_CAPTURE_HOST: string
    readonly VITE_STREAM_CAPTURE_HOST: string
    readonly VITE_LIBRARY_FOLDER: string
    readonly VITE_VIDEO_PICTURE: string
    readonly VITE_SIGN_SALT: string
    readonly VITE_SIGN_VERSION: string
    readonly VITE_APP_SIGN_SALT: string
    readonly VITE_APP_SIGN_VERSION: string
    readonly VITE_STAFF_WEB_HOST: string
    readonly VITE_FACE_QR_HOST: string
    readonly VITE_DASHBOARD_HOST: string
    readonly VITE_READINGS_PAGE: string
    readonly VITE_STATIC_HOST: string
    readonly VITE_AMAP_HOST: string
    readonly VITE_AMAP_KEY: string
    readonly VITE_TENCENT_MAP_HOST: string
    readonly VITE_TENCENT_MAP_KEY: string
    readonly VITE_MAP_TILES: string
    readonly VITE_MAP_CENTER: string
    readonly VITE_OWNER_NOTICE: string
    readonly VITE_WECHAT_APP_ID: string
    readonly VITE_WECHAT_UNIVERSAL_LINK: string
    readonly VITE_WECHAT_USER_PATH: string
    readonly VITE_MINI_PROGRAM_ID: string
    readonly VITE_MINI_PROGRAM_WEB_PAGE: string
  }
}
