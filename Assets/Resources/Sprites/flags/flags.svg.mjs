// The flags of all countries that a player may choose, with round corners, named by the countries' codes. Their pictures
// come from the package flag-icons.
import fs from 'node:fs';
import { box, svg } from '../../../../Tools/svg_kit.mjs';

const { countries } = JSON.parse(fs.readFileSync(new URL('../../json/CountriesCode1.json', import.meta.url), 'utf8'));
const pictures = new URL('../../../../Tools/node_modules/flag-icons/flags/4x3/', import.meta.url);

function flag(code) {
  const picture = fs.readFileSync(new URL(`${code}.svg`, pictures), 'utf8').replace(/<\?xml[^>]*\?>|<!--[\s\S]*?-->/g, '').trim()
    .replace(/^<svg[^>]*>/, '<svg width="640" height="480">').replaceAll(/\sid="/g, '$&flag-').replaceAll(/(url\(|href=")#/g, '$&flag-');
  return svg(96, 72, `<defs><clipPath id="cut">${box(0, 0, 640, 480, 72)}</clipPath></defs><g clip-path="url(#cut)">${picture}</g>
    ${box(6, 6, 628, 468, 66, { fill: 'none', stroke: '#fff', 'stroke-opacity': 0.32, 'stroke-width': 12 })}`, { viewBox: '0 0 640 480', 'xmlns:xlink': 'http://www.w3.org/1999/xlink' });
}

export default Object.fromEntries(countries.map(({ code }) => [code.toLowerCase(), flag(code.toLowerCase())]));
