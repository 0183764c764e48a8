/*
 * Draws the market's pictures as SVG when they are requested, instead of keeping image files.
 * pictureOf and bannerOf build the addresses that the records carry, and the two routes at the end
 * take such an address apart again, so both sides must agree on the paths and the fields. A route
 * looks the name up in its table, answers with the not-found page if it isn't there, and otherwise
 * hands the drawing to svg, which adds the frame, the colours and the background.
 */
import type { Route } from '../../core/feature';
import type { Answer } from '../../core/transport/answer';
import { notFound } from '../../core/transport/page';
import type { Goods } from './suppliers';

/** The drawings, which are 120 wide and 90 high. The classes give the colours. */
const drawings: Record<Goods, string> = {
  officeChair: `<path class="a" d="M47 16q13-5 26 0l3 26q-16 5-32 0z"/><path class="b" d="M42 45h36l4 9H38z"/>
<path class="c" d="M58 54h4v16h-4z"/><path class="l" d="M60 69L42 78M60 69l18 9M60 69v10M40 32v14M80 32v14"/>`,
  ledLamp: `<path class="a" d="M60 14c-15 0-23 11-23 22 0 9 6 14 10 20h26c4-6 10-11 10-20 0-11-8-22-23-22z"/>
<path class="b" d="M48 58h24v6H48z"/><path class="c" d="M49 66h22v5H49zM52 73h16l-4 5h-8z"/><path class="l" d="M50 38l6 18M70 38l-6 18M50 38h20"/>`,
  extensionBoard: `<rect class="a" x="18" y="34" width="84" height="24" rx="6"/>
<g class="b"><circle cx="32" cy="46" r="7"/><circle cx="50" cy="46" r="7"/><circle cx="68" cy="46" r="7"/><circle cx="86" cy="46" r="7"/></g>
<path class="l" d="M30 46h0M34 46h0M48 46h0M52 46h0M66 46h0M70 46h0M84 46h0M88 46h0M18 46C8 46 8 70 30 70h40"/>`,
  laserPrinter: `<path class="b" d="M40 14h40v20H40z"/><rect class="a" x="24" y="32" width="72" height="30" rx="5"/>
<path class="c" d="M36 54h48v20H36z"/><path class="l" d="M42 61h36M42 67h26M84 40h4"/>`,
  steelCupboard: `<rect class="a" x="36" y="10" width="48" height="68" rx="2"/><path class="b" d="M40 14h18v60H40zM62 14h18v60H62z"/>
<path class="l" d="M55 40v9M65 40v9M44 20h10M44 24h10M66 20h10M66 24h10M40 78v3M80 78v3"/>`,
  ceilingFan: `<path class="l" d="M60 8v26"/><path class="b" d="M56 42L20 30q-8 4-4 12l38 6zM64 42l36-12q8 4 4 12l-38 6zM56 48h8l8 28q-12 8-24 0z"/>
<circle class="a" cx="60" cy="43" r="11"/><circle class="c" cx="60" cy="43" r="4"/>`,
  desktopComputer: `<rect class="a" x="20" y="14" width="58" height="42" rx="3"/><path class="b" d="M24 18h50v32H24z"/>
<path class="c" d="M44 56h10v8H44zM34 64h30v4H34z"/><rect class="a" x="84" y="16" width="20" height="52" rx="2"/><path class="l" d="M89 23h10M89 28h10M94 60h0M26 76h46M30 26h24M30 32h34M30 38h18"/>`,
  waterPurifier: `<rect class="a" x="38" y="10" width="44" height="66" rx="6"/><path class="b" d="M44 16h32v26H44z"/><path class="c" d="M44 28q8-5 16 0t16 0v14H44z"/>
<path class="l" d="M60 48v6M55 54h10M52 70h16M54 60l2 10M66 60l-2 10"/>`,
  copierPaper: `<path class="c" d="M26 56l34 14 34-14v8L60 78 26 64z"/><path class="b" d="M26 46l34 14 34-14v8L60 68 26 54z"/><path class="a" d="M26 36l34-14 34 14v8L60 58 26 44z"/>
<path class="l" d="M26 36l34 14 34-14M60 50v8M50 34l18 7"/>`,
  whiteboard: `<rect class="c" x="18" y="12" width="84" height="54" rx="3"/><path class="a" d="M22 16h76v46H22z"/><path class="b" d="M44 66h32v5H44z"/>
<path class="l" d="M32 52l14-14 10 8 18-20M68 26h6v6M32 26h16M50 68h8M62 68h8"/>`,
  fireExtinguisher: `<path class="a" d="M46 34q0-8 14-8t14 8v42H46z"/><path class="b" d="M46 46h28v16H46z"/><path class="c" d="M55 18h10v9H55z"/>
<path class="l" d="M52 16h22M56 16l14-6M55 22q-18 2-16 30M60 50v8M56 54h8"/>`,
  woollenBlanket: `<path class="c" d="M24 58h72v14q0 4-4 4H28q-4 0-4-4z"/><path class="b" d="M24 42h72v16H24z"/><path class="a" d="M28 24h64q4 0 4 4v14H24V28q0-4 4-4z"/>
<path class="l" d="M36 24v18M42 24v18M78 24v18M84 24v18M36 62v10M42 62v10M78 62v10M84 62v10"/>`,
};

/** The close view enlarges the middle, and the measured one shows the height and the width. */
const views = {
  whole: { box: '0 0 120 90', beside: '' },
  close: { box: '36 24 48 36', beside: '' },
  measured: {
    box: '-2 0 124 93',
    beside: '<path class="m" d="M12 8v74M9 8h6M9 82h6M18 86h84M18 83v6M102 83v6"/>',
  },
} as const;

/**
 * The close view shows 48 of the 120 units of width, so it enlarges 2.5 times around the point 60,
 * 42.
 */
export type PictureView = keyof typeof views;

/**
 * For example, ledLamp in the close view at 88 gives
 * /market/goods/ledLamp.svg?view=close&width=88. A width outside 10 to 2400 isn't drawn as asked,
 * see goodsPicture.
 */
export const pictureOf = (goods: Goods, view: PictureView = 'whole', width = 480): string =>
  `/market/goods/${goods}.svg?view=${view}&width=${width}`;

/**
 * SVG paints in the order of the document, so the background has to come before the content. Its
 * rectangle starts at -10 and is far larger than needed, to cover the measured view, which begins
 * at -2, as well as the wide banners. The rule for .m follows the one it shares with .l, and so
 * its colour and thinner line win.
 */
const svg = (box: string, width: number, height: number, content: string): Answer => ({
  type: 'image/svg+xml',
  body: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${box}" width="${width}" height="${height}">
<style>
.a{fill:#14508c}.b{fill:#8fb3d6}.c{fill:#f0a020}
.l,.m{fill:none;stroke:#0b2c4d;stroke-width:1.6;stroke-linecap:round;stroke-linejoin:round}
.m{stroke:#9a5b00;stroke-width:.8}
</style>
<rect x="-10" y="-10" width="1000" height="400" fill="#edf2f7"/>
${content}
</svg>`,
});

/**
 * The ellipse is a shadow on the ground, and stands first so that the goods cover it.
 */
const drawn = (goods: Goods) =>
  `<ellipse cx="60" cy="80" rx="40" ry="4" fill="#cfd9e4"/>${drawings[goods]}`;

/**
 * Asks for the table's own keys, as an inherited name such as constructor would otherwise pass.
 * The result also narrows the type, so that the callers can index the table with the name.
 */
const isKnown = <Key extends string>(name: string, table: Record<Key, unknown>): name is Key =>
  Object.hasOwn(table, name);

/**
 * Turns /market/goods/ledLamp.svg into ledLamp.
 */
const nameIn = (path: string) => path.slice(path.lastIndexOf('/') + 1, path.lastIndexOf('.'));

/** Draws the goods of an offer. The same drawing is used as a thumbnail and as the enlarged picture. */
const goodsPicture: Route = ({ path, fields: { view = '', width = '' } }) => {
  const name = nameIn(path);
  if (!isKnown(name, drawings)) return notFound();
  // An absent or unknown view falls back to the whole picture instead of failing.
  const { box, beside } = views[isKnown(view, views) ? view : 'whole'];
  // Accepts two to four digits without a leading zero, and caps them at 2400. So 88 stays 88 and
  // 9999 becomes 2400, while 5, 088 or an absent width give 480.
  const size = Math.min(Number(/^[1-9]\d{1,3}$/.exec(width)?.[0] ?? 480), 2400);
  // The boxes of the three views are all 4 to 3, so this height fits without empty borders. A new
  // view needs the same ratio.
  return svg(box, size, (size * 3) / 4, drawn(name) + beside);
};

/** Each range of goods has a banner. */
const ranges = {
  furniture: ['officeChair', 'steelCupboard', 'whiteboard'],
  power: ['ledLamp', 'ceilingFan', 'extensionBoard'],
  office: ['desktopComputer', 'laserPrinter', 'copierPaper'],
  safety: ['fireExtinguisher', 'woollenBlanket', 'waterPurifier'],
} satisfies Record<string, Goods[]>;

/**
 * The type admits only the ranges of the table, so a misspelt one fails to compile.
 */
export const bannerOf = (range: keyof typeof ranges): string => `/market/banners/${range}.svg`;

const bannerPicture: Route = ({ path }) => {
  const name = nameIn(path);
  if (!isKnown(name, ranges)) return notFound();
  // Each drawing is 120 wide, so the three stand at 0, 120 and 240.
  const parts = ranges[name].map(
    (goods, index) => `<g transform="translate(${index * 120} 0)">${drawn(goods)}</g>`,
  );
  // The box is 360 wide, which is room for three goods, and a fourth would fall outside it. At
  // 1080 by 300 it is drawn at three times its size.
  return svg('0 0 360 100', 1080, 300, parts.join(''));
};

/**
 * The star stands for the name, which the handlers read from the path with nameIn.
 */
export const pictureRoutes = {
  '/market/goods/*.svg': goodsPicture,
  '/market/banners/*.svg': bannerPicture,
};
