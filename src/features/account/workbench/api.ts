import { uRequest } from '@/services/http'

/** An application that the back end grants the user. */
export interface MenuEntry {
  menuId: number | string
  /** The address that it opens. */
  component?: string | null
  meta?: { title?: string; menuImg?: string } | null
}

export interface MenuGroup {
  menuId: number | string
  path?: string
  hidden?: boolean | number | string
  meta?: { title?: string } | null
  children?: MenuEntry[] | null
}

export const getMenus = () => uRequest.get<MenuGroup[] | null>('/system/user/get/application/routers')

/** The applications that the user has marked as frequent. */
export const frequentAppList = () =>
  uRequest.get<Pick<MenuEntry, 'menuId'>[] | null>('/business/frequent/app/list')

export const addFrequentApp = (menuIds: MenuEntry['menuId'][]) =>
  uRequest.post('/business/frequent/app', { menuIds })

/** A card of the personal home screen. */
export interface HomeModule {
  id: number | string
  moduleName: string
  img?: string
}

export const indexModuleUncheckV2 = () =>
  uRequest.get<HomeModule[] | null>('/business/app/index/module/uncheck/v2')

/** The shown cards, in their order. */
export const indexModuleCheckV2 = () =>
  uRequest.get<HomeModule[] | null>('/business/app/index/module/checked/v2')

/** `code` 500 says that the user has no recognition card. */
export const appIndexAI = () => uRequest.get('/business/app/index/ai')

export const indexModule = (modules: HomeModule['id'][]) =>
  uRequest.post('/business/app/index/module', { modules })
