/*
 * Checks that the style sheets under src have an icon class for the header tools of three
 * bindings.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, it, vi } from 'vitest';
import { actionRows } from '#desktop/widgets/tools/toolTable';
import { namedTools } from '#kit/widgets/frame/headerTools';
import { toolNames } from '#touch/widgets/tools/toolTypes';

// The actions of the tools need a page.
vi.mock('#desktop/widgets/tools/toolActions', () => ({ onFrame: vi.fn(), onWidget: vi.fn() }));

const styles = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.css'))
  .map((file) => readFileSync(`src/${file}`, 'utf8'))
  .join('');

// A desktop tool without iconCls needs a class made from its id: "close" would need x-tool-close.
it.each([
  ['phone', namedTools.map(([name]) => `flaticon-${name}`)],
  ['desktop', actionRows.map(({ id, iconCls }) => iconCls ?? `x-tool-${id}`)],
  ['touch', toolNames.map((name) => `mobi-${name}`)],
])('each tool in the headers of widgets has an icon (%s)', (_, icons) => {
  // The word boundary keeps .mobi-closer from counting for mobi-close. A failure lists the icons
  // without a style.
  expect(icons.filter((icon) => !new RegExp(`\\.${icon}\\b`).test(styles))).toEqual([]);
});
