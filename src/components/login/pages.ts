// Titles and sample data of the sign-in pages and of the older start page `app`. The panel and the tests open the
// pages with them.
import type { PagePath } from '@/between-pages'
import type { PagesIn, Samples } from '@/between-pages/samples'

export default {
  app: { title: '角色首页', isUnreached: true, params: { role: '0' } },
  'components/login/forget': { title: '忘记密码' },
  login: { title: '登录（旧版）', isUnreached: true },
  'login-mv': { title: '登录' },
} satisfies Samples<PagesIn<'login'> | Exclude<PagePath, `components/${string}`>>
