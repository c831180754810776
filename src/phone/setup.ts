// The options with which the client has started the phone.
import type { Component } from 'vue'
import type { Pages, Samples } from './pages'
import type { Release } from './release'
import type { StorageVersion } from './storage'
import type { AppLists } from './types'

/** The pages that the phone opens itself, the storage keys that it reads, and the web app that pages may embed. */
export interface PageConfig {
  /** the path of the sign-in page, such as "login-mv" */
  signIn: string
  /**
   * the address of the sign-in page that opens when another window has ended the session: `out` if the user has signed
   * out there, `in` if another user has signed in
   */
  ended: Record<'out' | 'in', string>
  /** the path of the home page, such as "components/main/main-mv" */
  home: string
  /** the storage keys of the data that `home` loads after the sign-in, and that other pages need */
  homeData: readonly string[]
  /** the address of the taxi page, or of a notice if the company has no taxi service */
  taxi: string
  /** the address of the taxi service's web app, which pages may embed */
  taxiWebApp?: string
  /** functions that return the address of a list: `lists.orderList(params)` for the orders */
  lists: { [Name in keyof AppLists]: (params: AppLists[Name]) => string }
  /**
   * the storage key of the rejected application that the user is resubmitting: a trip application (`travel`), a claim
   * (`reim`) or a loan (`loan`)
   */
  drafts: Record<'travel' | 'reim' | 'loan', string>
}

export interface Setup extends PageConfig {
  /** the pages whose code is loaded already, by path: `{ 'login-mv': SignIn }` */
  first?: Record<string, Component>
  /** functions that load a page's code, by path: `{ 'components/main/search': () => import('./search.vue') }` */
  pages: Pages
  /** loads the code of all pages. It is called while the user signs in. */
  preload?: () => Promise<unknown>
  /** loads sample parameters and data of all pages, for the page list in the panel. Without it, this list is empty. */
  samples?: Samples
  /**
   * Returns the address of a bundled picture, or undefined if there is no such picture: `picture('top-back.png')`.
   * Without this function, no bundled picture is shown.
   */
  picture?: (file: string) => string | undefined | Promise<string | undefined>
  /** the addresses of the company's servers, by environment */
  servers: Partial<Record<Release, Record<'api' | 'channel' | 'platform', string>>>
  storageVersion?: StorageVersion
}

export const setup = {} as Setup
