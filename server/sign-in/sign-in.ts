// Signing in and out, changes of passwords and mobile numbers, and the data that the client loads at its start.
import { readCode } from '#domain/codes/code'
import { Flag } from '#domain/codes/flags'
import { PasswordProof, SmsPurpose } from '#domain/codes/sign-in'
import { idempotent } from '../numbers'
import { defineHandlers } from '../operations'
import { ApiError, apiError, done, ok, SignedOut } from '../responses'
import { resendInterval } from './codes'

export const signIn = defineHandlers(({ settings, tables, sessions, passwords, sms, captcha }) => {
  const byMobile = (mobile: string) => tables.staff.find((person) => person.mobile === mobile)

  return {
    async login({ body }) {
      const person = byMobile(body.text('loginNo').trim())
      // The password is checked for unknown numbers too. Otherwise a fast response would show that a number isn't
      // registered.
      const isRight = await passwords.matches(person?.userId ?? '', body.text('password'))
      if (!person || !isRight) throw new ApiError('手机号或密码错误')
      return ok(sessions.open(person.userId))
    },

    logout({ token }) {
      sessions.close(token)
      throw new SignedOut()
    },

    sendCode: idempotent((request) => {
      const { body } = request
      const action = readCode(SmsPurpose, body.text('action'))
      const loginNo = body.text('loginNo').trim()
      const owner = byMobile(loginNo)
      if (action === SmsPurpose.password) {
        if (!owner) throw new ApiError('手机号未注册')
        return ok(sms.send(action, loginNo))
      }
      const { user } = request
      const captchaKey = body.text('captchaKey')
      if (action === SmsPurpose.payPassword && owner === user)
        captcha.check(captchaKey, body.text('captchaCode'))
      else if (action !== SmsPurpose.mobile || !/^\d{11}$/.test(loginNo)) throw apiError('badRequest')
      else if (owner) throw new ApiError('该手机号已被使用')
      const msgKey = sms.send(action, loginNo)
      captcha.invalidate(captchaKey)
      return ok(msgKey)
    }, resendInterval),

    modifyPwd: idempotent(async (request) => {
      const { body } = request
      const isReset = body.code('action', PasswordProof) === PasswordProof.smsCode
      const person = isReset ? byMobile(body.text('loginNo').trim()) : request.user
      const password = body.text('newPassword')
      if (password.length < 6 || password.length > 20) throw new ApiError('密码长度应为6-20位')
      if (isReset) sms.check(SmsPurpose.password, person?.mobile ?? '', body)
      else if (!(await passwords.matches(request.user.userId, body.text('oldPassword'))))
        throw new ApiError('原密码错误')
      await passwords.set(person!.userId, password)
      sessions.closeAll(person!.userId)
      return done('密码修改成功')
    }),

    mobileModify: idempotent(({ user, body }) => {
      const loginNo = body.text('newMobile').trim()
      if (byMobile(loginNo)) throw new ApiError('该手机号已被使用')
      sms.check(SmsPurpose.mobile, loginNo, body)
      user.mobile = loginNo
      sessions.closeAll(user.userId)
      return done('修改成功')
    }),

    captchaGet: () => ok(captcha.create()),

    getVersion: () =>
      ok({
        version: '2.3.0',
        isUpdate: settings.update ? Flag.yes : Flag.no,
        isCompelUpdate: settings.update === 2 ? Flag.yes : Flag.no,
        messageList: settings.update
          ? ['新增酒店收藏', '优化机票查询速度', '支持批量审批', '修复已知问题', '提升稳定性']
          : [],
      }),

    noticeQuery: () => ok({ openFlag: settings.notice, url: '/static/notice/index.html' }),

    channelQuery: () =>
      ok({ totalCount: 3, items: ['ad-1', 'ad-2', 'ad-3'].map((pictureFileId) => ({ pictureFileId })) }),
  }
})
