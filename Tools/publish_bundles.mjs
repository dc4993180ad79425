#!/usr/bin/env node
// Brings packed bundles to the object store behind the content server, and then the manifest that offers them:
//
//   node Tools/publish_bundles.mjs --bucket dravik-content-dev --distribution E1ABC [--colour blue]
//
// A colour is an environment of its own. Versions that are there already stay as they are. The keys stand in
// aws/credentials.json of the game's data folder: {"aws_access_key_id": "...", "aws_secret_access_key": "..."}.
import crypto from 'node:crypto';
import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { parseArgs } from 'node:util';

const REGION = 'us-east-1';
const sha256 = (bytes, form) => crypto.createHash('sha256').update(bytes).digest(form);
const hmac = (key, text) => crypto.createHmac('sha256', key).update(text).digest();

// The headers that prove who asks. `headers` must hold all that are to be signed.
export function sign({ method, url, headers = {}, body = '', service = 's3', credentials, now = new Date() }) {
  const time = now.toISOString().replace(/[-:]|\.\d+/g, ''), day = time.slice(0, 8);
  const signed = { ...headers, host: url.host, 'x-amz-content-sha256': sha256(body, 'hex'), 'x-amz-date': time };
  const names = Object.keys(signed).sort();
  const query = [...url.searchParams].map(pair => pair.map(encodeURIComponent).join('=')).sort().join('&');
  const request = [method, url.pathname, query, ...names.map(name => `${name}:${signed[name]}`), '', names.join(';'),
                   signed['x-amz-content-sha256']].join('\n');
  const scope = `${day}/${REGION}/${service}/aws4_request`;
  const key = [day, REGION, service, 'aws4_request'].reduce(hmac, `AWS4${credentials.aws_secret_access_key}`);
  const signature = hmac(key, ['AWS4-HMAC-SHA256', time, scope, sha256(request, 'hex')].join('\n')).toString('hex');
  const { host, ...sent } = signed;
  sent.authorization = `AWS4-HMAC-SHA256 Credential=${credentials.aws_access_key_id}/${scope},` +
    `SignedHeaders=${names.join(';')},Signature=${signature}`;
  return sent;
}

export function loadCredentials(dataFolder) {
  const file = path.join(dataFolder, 'aws', 'credentials.json');
  if (!fs.existsSync(file)) throw new Error(`Missing credentials.json in ${path.dirname(file)}`);
  const credentials = JSON.parse(fs.readFileSync(file, 'utf8'));
  if (!credentials.aws_access_key_id || !credentials.aws_secret_access_key) throw new Error('Missing AWS Key or Secret');
  return credentials;
}

const escaped = key => key.split('/').map(encodeURIComponent).join('/');
const joined = (...segments) => segments.filter(Boolean).join('/');

export class S3Manager {
  // The services' addresses default to the real ones.
  constructor({ bucket, distribution, credentials, store = `https://${bucket}.s3.amazonaws.com`, cdn = 'https://cloudfront.amazonaws.com' }) {
    Object.assign(this, { distribution, credentials, store, cdn });
  }

  async #ask(method, address, { service, type, body } = {}) {
    const url = new URL(address);
    const headers = sign({ method, url, headers: type ? { 'content-type': type } : {}, body, service, credentials: this.credentials });
    const response = await fetch(url, { method, headers, body });
    if (!response.ok && !(method === 'HEAD' && response.status === 404)) {
      throw new Error(`${method} ${url.pathname}: ${response.status} ${await response.text()}`);
    }
    return response;
  }

  async #put(key, body, type) {
    await this.#ask('PUT', `${this.store}/${escaped(key)}`, { body, type });
    console.log(`uploaded ${key}`);
    await this.invalidate(key);
  }

  uploadFile(file, colour, target) {
    return this.#put(joined('AssetBundles', colour, target, path.basename(file)), fs.readFileSync(file), 'application/octet-stream');
  }
  uploadManifest(text, colour, version = 'GlobalManifest') {
    return this.#put(joined('AssetBundles', colour, 'Versions', version, 'manifest.json'), text, 'application/json');
  }

  async exists(file, colour, target) {
    const key = joined('AssetBundles', colour, target, path.basename(file));
    return (await this.#ask('HEAD', `${this.store}/${escaped(key)}`)).ok;
  }

  // The published folders of manifests.
  async versions(colour) {
    const names = [];
    for (let next = '', more = true; more;) {
      const query = new URLSearchParams({ 'list-type': 2, delimiter: '/', prefix: `${joined('AssetBundles', colour, 'Versions')}/` });
      if (next) query.set('continuation-token', next);
      const page = await (await this.#ask('GET', `${this.store}/?${query}`)).text();
      for (const [, prefix] of page.matchAll(/<CommonPrefixes>\s*<Prefix>(.*?)<\/Prefix>/gs)) names.push(path.basename(prefix));
      next = page.match(/<NextContinuationToken>(.*?)</)?.[1];
      more = Boolean(next);
    }
    return names;
  }

  // Makes the content server forget its copy. Clients ask for a "+" as "%2B".
  async invalidate(key) {
    if (!this.distribution) return;
    const item = `/${key.replaceAll('+', '%2B')}`;
    const body = '<InvalidationBatch xmlns="http://cloudfront.amazonaws.com/doc/2020-05-31/">' +
      `<Paths><Quantity>1</Quantity><Items><Path>${item}</Path></Items></Paths>` +
      `<CallerReference>${Date.now()}-${crypto.randomUUID()}</CallerReference></InvalidationBatch>`;
    try {
      await this.#ask('POST', `${this.cdn}/2020-05-31/distribution/${this.distribution}/invalidation`,
                      { service: 'cloudfront', type: 'text/xml', body });
    } catch (error) {
      console.error(`The content server still has its copy of ${key}: ${error.message}`);
    }
  }
}

export async function publish(manager, content, colour) {
  const root = path.join(content, 'AssetBundles');
  for (const target of fs.readdirSync(root).filter(name => name !== 'Versions')) {
    for (const name of fs.readdirSync(path.join(root, target)).sort()) {
      const file = path.join(root, target, name);
      if (!await manager.exists(file, colour, target)) await manager.uploadFile(file, colour, target);
    }
  }
  await manager.uploadManifest(fs.readFileSync(path.join(root, 'Versions/GlobalManifest/manifest.json'), 'utf8'), colour);
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const { values } = parseArgs({
    options: {
      bucket: { type: 'string' }, distribution: { type: 'string' }, colour: { type: 'string' },
      content: { type: 'string', default: 'build/assets/Bundles' },
      data: { type: 'string', default: process.env.DRAVIK_DATA ?? path.join(os.homedir(), '.local/share/dravik') },
    },
  });
  if (!values.bucket) throw new Error('--bucket is missing');
  await publish(new S3Manager({ ...values, credentials: loadCredentials(values.data) }), values.content, values.colour);
}
