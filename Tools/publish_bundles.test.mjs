// node --test Tools/publish_bundles.test.mjs
import assert from 'node:assert/strict';
import fs from 'node:fs';
import http from 'node:http';
import os from 'node:os';
import path from 'node:path';
import { test } from 'node:test';
import { S3Manager, loadCredentials, publish, sign } from './publish_bundles.mjs';

const credentials = { aws_access_key_id: 'AKIAIOSFODNN7EXAMPLE', aws_secret_access_key: 'wJalrXUtnFEMI/K7MDENG/bPxRfiCYEXAMPLEKEY' };

test('requests are signed as the store wants it', () => {
  const headers = sign({
    method: 'GET', url: new URL('https://examplebucket.s3.amazonaws.com/test.txt'), headers: { range: 'bytes=0-9' },
    credentials, now: new Date('2013-05-24T00:00:00Z'),
  });
  assert.match(headers.authorization, /Signature=f0e8bdb87c964420e857bd35b5d6ed310bd44f0170aba48dd91039c6036bdb41$/);
});

test('new bundles go first, then the manifest that names them', async context => {
  const stored = new Map([['/AssetBundles/blue/Android/old%2B1', 'as it was']]), dropped = [];
  const server = http.createServer(async (request, response) => {
    const chunks = [];
    for await (const chunk of request) chunks.push(chunk);
    const body = Buffer.concat(chunks).toString(), url = new URL(request.url, 'http://x');
    if (request.method === 'PUT') stored.set(url.pathname, body);
    if (request.method === 'POST') dropped.push(body.match(/<Path>(.*?)</)[1]);
    if (request.method === 'HEAD' && !stored.has(url.pathname)) response.statusCode = 404;
    const last = url.searchParams.has('continuation-token');
    response.end(request.method !== 'GET' ? '' : last
      ? '<CommonPrefixes><Prefix>AssetBundles/blue/Versions/b/</Prefix></CommonPrefixes>'
      : '<CommonPrefixes><Prefix>AssetBundles/blue/Versions/a/</Prefix></CommonPrefixes><NextContinuationToken>n+1</NextContinuationToken>');
  });
  await new Promise(done => server.listen(0, '127.0.0.1', done));
  const content = fs.mkdtempSync(path.join(os.tmpdir(), 'publish-'));
  context.after(() => { server.close(); fs.rmSync(content, { recursive: true }); });
  for (const [file, text] of Object.entries({ 'Android/old+1': 'other', 'Android/new+2': 'bytes', 'Versions/GlobalManifest/manifest.json': '{}' })) {
    fs.mkdirSync(path.dirname(path.join(content, 'AssetBundles', file)), { recursive: true });
    fs.writeFileSync(path.join(content, 'AssetBundles', file), text);
  }
  const address = `http://127.0.0.1:${server.address().port}`;
  const manager = new S3Manager({ credentials, distribution: 'E1', store: address, cdn: address });
  await publish(manager, content, 'blue');
  assert.deepEqual([...stored], [
    ['/AssetBundles/blue/Android/old%2B1', 'as it was'],
    ['/AssetBundles/blue/Android/new%2B2', 'bytes'],
    ['/AssetBundles/blue/Versions/GlobalManifest/manifest.json', '{}'],
  ]);
  assert.deepEqual(dropped, ['/AssetBundles/blue/Android/new%2B2', '/AssetBundles/blue/Versions/GlobalManifest/manifest.json']);
  assert.deepEqual(await manager.versions('blue'), ['a', 'b']);
});

test('missing keys stop it at once', () => {
  assert.throws(() => loadCredentials('/nowhere'), /Missing credentials.json in \/nowhere\/aws/);
});
