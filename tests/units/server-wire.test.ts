// The server on the network: broken and hostile requests, uploads, and simulated faults.
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs'
import { get, request } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { dayFromNow } from '#domain/dates'
import { operations, type OperationName } from '#domain/operations'
import { listen } from '../../server/listen'
import { startTestServer } from './test-server'

test('no request crashes an operation', async () => {
  const server = startTestServer()
  const bodies = [
    '',
    '{',
    '[]',
    '"text"',
    'null',
    '{"page":"x","limit":-1,"state":"constructor","type":"__proto__"}',
  ]
  const odd = JSON.stringify(
    Object.fromEntries(
      ['lineIds', 'loanNo', 'reimNo', 'matterNo', 'body', 'code', 'reimLines', 'qrCode', 'state', 'page'].map(
        (name) => [name, { toString: 1 }],
      ),
    ),
  )
  for (const name of Object.keys(operations) as OperationName[]) {
    if (name === 'logout') continue
    for (const body of [...bodies, odd]) {
      const { status, retCode } = await server.request('u-1001', name, body)
      expect({ name, body, status }).toEqual({ name, body, status: 200 })
      expect(retCode, name).toMatch(/^\d{3}$/)
    }
  }
  expect(
    (await server.request('u-1001', 'loanAdd', JSON.stringify({ remarks: 'x'.repeat(2 ** 20) }))).status,
  ).toBe(413)
})

test('uploads accept images only', async () => {
  const server = startTestServer()
  const upload = async (...parts: string[]) => {
    const form = new FormData()
    for (const part of parts) form.append('file', new Blob([Buffer.from(part, 'latin1')]), '../a.png')
    const response = await server.app.request('/platform-fastdfs/sys/file/upload', {
      method: 'POST',
      headers: { 'x-auth-token': server.world.sessions.open('u-1001') },
      body: form,
    })
    return (await response.json()) as { retMsg: string; data: { fileKey: string }[] }
  }
  const png = '\x89PNG\r\n\x1a\n...'
  expect(await upload(png, '<svg xmlns="…">')).toMatchObject({
    retMsg: '只能上传JPG、PNG、GIF或WebP图片，其他文件请截图后上传',
  })
  const { data } = await upload(...Array<string>(19).fill(png), 'GIF89a'.padEnd(10 * 2 ** 20))
  expect(await server.request('u-1002', 'reimUpload', data), 'pictures of another user').toMatchObject({
    retCode: '400',
  })
  const ids = await server.requestData('u-1001', 'reimUpload', data)
  const stored = await server.requestData('u-1001', 'reimfileQuery', { reimNo: '0', limit: 20 })
  expect(stored.items.map(({ fileId }) => fileId).sort()).toEqual(ids.sort())
  const record = {
    reimItem: '20',
    retinues: [{ userId: 'u-1001' }],
    fileIds: ids.map((fileId) => ({ fileId })),
  }
  await server.requestData('u-1001', 'reimLineAdd', record)
})

test('a server for this machine accepts only names of this machine', async () => {
  const printed: string[] = []
  const server = await listen({ settings: { requests: true }, print: (line) => printed.push(line) })
  const { port } = new URL(server.address)
  const requestAs = (host: string, headers = {}) =>
    new Promise((resolve) =>
      get(
        { host: '127.0.0.1', port, path: '/webapp/entry%0Aforged', headers: { ...headers, host } },
        ({ statusCode }) => resolve(statusCode),
      ),
    )
  try {
    const hosts = ['localhost:80', '127.0.0.1', 'stranger.example', '127.0.0.1.stranger.example']
    expect(await Promise.all(hosts.map((host) => requestAs(host)))).toEqual([404, 404, 421, 421])
    // Browsers send this header over https only, so through a proxy that was set up for this server.
    expect(await requestAs('proxy.example', { 'sec-fetch-site': 'none' })).toBe(404)
    expect(printed).toEqual(Array(3).fill('GET /webapp/entry%0Aforged'))
  } finally {
    await server.close()
  }
})

test('behind a proxy the addresses of hotel pictures start with that of the proxy', async () => {
  const server = await listen()
  const response = await fetch(server.address + operations.hotelDetail.path, {
    method: 'POST',
    headers: { 'x-auth-token': server.world.sessions.open('u-1001'), origin: 'https://proxy.example' },
    body: JSON.stringify({
      arrivalDate: dayFromNow(0),
      departureDate: dayFromNow(1),
      hotelIds: '10101001',
    }),
  })
  const addresses = (await response.text()).match(/https?:[^"]*?(?=\/sample\/pic)/g)
  await server.close()
  expect(new Set(addresses)).toEqual(new Set(['https://proxy.example']))
})

test('a phone that disconnects during a request causes no error message', async () => {
  const printed: string[] = []
  const server = await listen({ print: (line) => printed.push(line) })
  const headers = { 'x-auth-token': server.world.sessions.open('u-1001'), 'content-length': '100' }
  const options = { method: 'POST', headers, agent: false }
  try {
    for (const { path } of [operations.loanAdd, operations.reimLineAdd]) {
      const sending = request(server.address + path, options).on('error', () => {})
      sending.write('{')
      await expect.poll(() => sending.socket?.bytesWritten ?? 0).toBeGreaterThan(100)
      sending.destroy()
    }
    // When this request has its response, the server has handled the ones before.
    await fetch(server.address)
    expect(printed).toEqual([])
  } finally {
    await server.close()
  }
})

test('a server on a port serves the client, and simulates faults', async () => {
  const client = mkdtempSync(join(tmpdir(), 'client-'))
  mkdirSync(join(client, 'assets'))
  writeFileSync(join(client, 'index.html'), '<!doctype html>')
  writeFileSync(join(client, 'assets', 'a-1234.js'), 'x()\n'.repeat(1000))
  vi.stubEnv('VITE_API_PRODUCTION', 'api.example')
  vi.stubEnv('VITE_TAXI_ADDRESS', 'http://taxi.example/app')
  const server = await listen({ static: client })
  vi.unstubAllEnvs()
  try {
    const page = await fetch(`${server.address}/?page=login-mv`)
    expect(page.headers.get('cache-control')).toBe('no-cache')
    const policy = page.headers.get('content-security-policy')
    expect(policy).toContain("default-src 'self'")
    expect(policy, 'servers that the client was built for').toMatch(
      /connect-src [^;]* https:\/\/api\.example .*frame-src [^;]* http:\/\/taxi\.example;/,
    )
    const script = await fetch(`${server.address}/assets/a-1234.js`)
    expect(script.headers.get('cache-control')).toContain('immutable')
    expect(script.headers.get('content-encoding')).toBe('gzip')
    expect((await fetch(`${server.address}/..%2f..%2fetc/passwd`)).status).toBe(404)

    const send = async (signal?: AbortSignal) => {
      const response = await fetch(server.address + operations.codeQueryAll.path, {
        method: 'POST',
        headers: { 'x-auth-token': server.world.sessions.open('u-1001') },
        signal,
      })
      return response.status
    }
    server.injectFault('codeQueryAll', { status: 500, times: 1 })
    expect([await send(), await send()]).toEqual([500, 200])
    server.injectFault('codeQueryAll', { status: 502, runFirst: true, times: 1 })
    expect([await send(), await send()], 'a lost response').toEqual([502, 200])
    server.injectFault('*', { noResponse: true })
    await expect(send(AbortSignal.timeout(50))).rejects.toThrow()
    server.injectFault('*', undefined)
    expect(await send()).toBe(200)
  } finally {
    await server.close()
  }
})
