// Sign-in, opened by themselves.
import type { SamplePage } from '@/phone'

export default {
  app: { title: '角色首页', query: 'role=0' },
  'components/login/forget': { title: '忘记密码' },
  login: { title: '登录（旧版）' },
  'login-mv': { title: '登录' },
} satisfies Record<string, SamplePage>
