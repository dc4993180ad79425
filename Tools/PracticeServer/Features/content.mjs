// The content store serves the packed bundles; the file store keeps what clients upload until the server ends.
import fs from 'node:fs/promises';
import path from 'node:path';

async function read({ path: wanted, practice }) {
  if (!practice.content) return undefined;
  const root = path.resolve(practice.content);
  const file = path.join(root, wanted);
  if (!file.startsWith(root + path.sep)) return undefined;
  return fs.readFile(file).catch(() => undefined);
}

const files = practice => (practice.files ??= new Map());

export const routes = {
  'GET /AssetBundles/*': read,
  'GET /DirectAssets/*': read,
  'GET /api/get_assets_folder_metadata': async ({ practice }) => {
    const text = await read({ path: 'metadata.json', practice });
    return text ? JSON.parse(text) : {};
  },
  'GET /api/tables': () => ({ bundles: [] }),

  'PUT /files/*': ({ rest, body, origin, practice }) => {
    files(practice).set(rest, body);
    return { url: `${origin}/files/${rest.split('/').map(encodeURIComponent).join('/')}` };
  },
  'GET /files/*': ({ rest, practice }) => files(practice).get(rest),
};
