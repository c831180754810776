// Invoices and pictures: each belongs to one record or claim, but copies of a record can share its pictures.
import { expect, test } from 'vitest'
import { startTestServer, type TestServer } from './test-server'

const used = { retMsg: '该发票已被使用' }
const meal = (user: string) => ({
  reimItem: '20',
  reimAmount: 106,
  lineDate: '2024-05-18',
  retinues: [{ userId: user }],
})
const scan = async (server: TestServer, user: string, no: string) =>
  (await server.requestData(user, 'qrCodeQuery', { qrCode: `01,04,900000000001,${no},100.00,20240501,,` }))
    .fileId

test('an invoice is checked and stored once', async () => {
  const server = startTestServer()
  const { img, captchaKey } = await server.requestData('u-1001', 'captchaGet')
  const captchaCode = Array.from(atob(img).matchAll(/>(\w)<\/text>/g), ([, letter]) => letter).join('')
  const typed = { code: '900000000001', no: '00000031', amount: 100, date: '2024-05-01', captchaKey }
  expect(await server.request('u-1001', 'billCheck', { ...typed, captchaCode: '?' })).toMatchObject({
    retMsg: '图形验证码错误',
  })
  const failed = await server.request('u-1001', 'billCheck', { ...typed, captchaCode, no: '00000039' })
  expect(failed).toMatchObject({ retCode: '600', retMsg: '发票查验未通过' })
  const checked = await server.requestData('u-1001', 'billCheck', { ...typed, captchaCode })
  expect(
    await server.request('u-1001', 'billCheck', { ...typed, captchaCode }),
    'a used captcha',
  ).toMatchObject({
    retMsg: '图形验证码已失效，请换一张',
  })
  expect(checked).toMatchObject({
    lineNo: '0',
    reimNo: '0',
    data: { summaryAmount: 106, items: [{ name: '住宿服务' }] },
  })
  const scan = (qrCode: string) => server.request('u-1001', 'qrCodeQuery', { qrCode })
  expect((await scan('01,04,900000000001,00000031,100.00,20240501,,')).data.fileId).toBe(checked.fileId)
  expect((await scan('01,01,900000000101,00000105,1000.00,20240105,,')).data).toMatchObject({
    lineNo: 'X1017',
  })
  expect(await scan('01,10,900000000001,00000039,100.00,20240501,,')).toMatchObject({ retCode: '600' })
  expect(await scan('https://example.com')).toMatchObject({ retMsg: '无法识别的发票二维码' })
})

test('an invoice belongs to one record and one claim, whoever has scanned it', async () => {
  const server = startTestServer()
  const user = 'u-1014'
  const save = async (userId: string, fields: object) =>
    server.request(userId, 'reimLineAdd', { ...meal(userId), ...fields })
  const invoiceId = await scan(server, user, '00000042')
  const { data: lineId } = await save(user, { invoiceId })
  server.wait(60)
  expect(await save(user, { invoiceId })).toMatchObject(used)
  expect(await save(user, { fileIds: [{ fileId: invoiceId }] }), 'as a picture').toMatchObject(used)
  const copy = await scan(server, 'u-1013', '00000042')
  // The colleague sees that the invoice is used before typing a record.
  expect(await server.requestData('u-1013', 'reimFileGet', { fileId: copy })).toMatchObject({
    lineNo: lineId,
  })
  expect(await save('u-1013', { invoiceId: copy })).toMatchObject(used)
  await server.requestData(user, 'reimLineUpdate', { ...meal(user), lineId, invoiceId })

  const claim = async (lines: string[], fileId: string, origApplyNo = '') => {
    const reimNo = await server.requestData(user, 'serialnoGet')
    const form = { reimNo, origApplyNo, reimType: '40', reimLines: lines.map((id) => ({ lineId: id })) }
    return { reimNo, response: await server.request(user, 'reimAdd', { ...form, reimFiles: [{ fileId }] }) }
  }
  const { data: other } = await save(user, {})
  expect((await claim([other], invoiceId)).response, 'from a record that is not in the claim').toMatchObject(
    used,
  )
  const free = await scan(server, user, '00000052')
  const first = await claim([lineId], free)
  expect(first.response).toMatchObject({ retCode: '200' })
  expect((await claim([other], free)).response, 'from another claim').toMatchObject(used)

  // A resubmitted claim can use the invoices of the rejected one.
  await server.requestData('u-1001', 'workflowApproval', {
    applyNo: first.reimNo,
    attitude: 0,
    attitudeDesc: '',
  })
  expect((await claim([other], free, first.reimNo)).response).toMatchObject({ retCode: '200' })
  expect((await claim([lineId], invoiceId)).response, 'from a record of the claim').toMatchObject({
    retCode: '200',
  })
})

test('the original of a copied record keeps its pictures when the copy is handed over', async () => {
  const server = startTestServer()
  const [user, colleague] = ['u-1001', 'u-1010']
  const recordOf = async (userId: string, lineId: string) => {
    const { items } = await server.requestData(userId, 'consumeQueryByMonth', { limit: 100 })
    return items.flatMap((month) => Object.values(month).flat()).find((line) => line.lineId === lineId)!
  }
  const original = await recordOf(user, 'X1013')
  const copy = await server.requestData(user, 'reimLineAdd', {
    ...original,
    accountingCode: [],
    invoiceId: '',
  })
  await server.requestData(user, 'replaceReim', { lineIds: [copy], applyBy: colleague })
  expect(await server.request(user, 'reimLineDelete', { lineIds: [copy] })).toMatchObject({
    retMsg: '消费记录已交由同事代报销，不能删除',
  })

  const keys = original.fileIds.map(({ resourcePath }) => resourcePath)
  expect(keys).toHaveLength(3)
  for (const [owner, lineId] of [
    [user, 'X1013'],
    [colleague, copy],
  ] as const) {
    const record = await recordOf(owner, lineId)
    expect(record.fileIds.map(({ resourcePath }) => resourcePath)).toEqual(keys)
    expect(await server.request(owner, 'reimLineUpdate', { ...record, accountingCode: [] })).toMatchObject({
      retCode: '200',
    })
    const picture = `/platform-fastdfs/sys/file/getFileStream4Master?groupId=${keys[0]}`
    const headers = { 'x-auth-token': server.world.sessions.open(owner) }
    expect((await server.app.request(picture, { headers })).status, owner).toBe(200)
  }
})

test('receipts are visible to all readers of their claim, and stay when it is resubmitted', async () => {
  const server = startTestServer()
  const user = 'u-1014'
  const approver = server.world.org.staff(user)!.director!.userId
  const { data: lineId } = await server.request(user, 'reimLineAdd', meal(user))
  const fileKey = server.world.files.add(user, 'image/png', new Uint8Array([1]))
  const [fileId] = await server.requestData(user, 'reimUpload', [{ fileKey, reimNo: '0' }])
  const invoiceId = await scan(server, user, '00000062')
  const reimNo = await server.requestData(user, 'serialnoGet')
  const reimFiles = [{ fileId }, { fileId: invoiceId }]
  const form = { reimNo, reimType: '40', reimLines: [{ lineId }], reimFiles }
  await server.requestData(user, 'reimAdd', form)

  expect((await server.requestData(approver, 'reimGet', { reimNo })).reimFiles).toEqual([
    { fileId, resourcePath: fileKey },
    { fileId: invoiceId, resourcePath: '' },
  ])
  const picture = `/platform-fastdfs/sys/file/getFileStream4Master?groupId=${fileKey}`
  const statusFor = async (userId: string) => {
    const headers = { 'x-auth-token': server.world.sessions.open(userId) }
    return (await server.app.request(picture, { headers })).status
  }
  expect(await statusFor(approver)).toBe(200)
  expect(await statusFor('u-1013')).not.toBe(200)
  // The claim keeps its picture when a record with the same one is handed over.
  const other = await server.requestData(user, 'reimLineAdd', { ...meal(user), fileIds: [{ fileId }] })
  await server.requestData(user, 'replaceReim', { lineIds: [other], applyBy: 'u-1013' })

  await server.requestData(approver, 'workflowApproval', { applyNo: reimNo, attitude: 0, attitudeDesc: '' })
  expect((await server.requestData(user, 'reimRefill', { reimNo })).reimFiles).toHaveLength(2)
  // An invoice that another record has used since is left out.
  await server.requestData(user, 'reimLineAdd', { ...meal(user), invoiceId })
  expect((await server.requestData(user, 'reimRefill', { reimNo })).reimFiles).toMatchObject([{ fileId }])
  await server.requestData(user, 'reimDelete', { fileId })
  expect(
    await server.request(user, 'reimLineAdd', { ...meal(user), fileIds: [{ fileId }] }),
    'with a receipt that was deleted on another phone',
  ).toMatchObject({ retMsg: '所附发票已删除，请重新添加' })
  expect((await server.requestData(user, 'reimRefill', { reimNo })).reimFiles).toEqual([])
  expect(await statusFor(approver), 'on the rejected claim').toBe(200)
})
