import { afterEach, expect, test } from 'vitest';
import { defaultPreferences } from '../needs';
import { vq } from '../root';
import { joinAddress } from './join';
import { getFWTemplatePath, splitPath } from './templatePaths';

afterEach(() => {
  delete vq.preferences;
});

test.each([
  [['https://host/app/', '/page.jsp'], 'https://host/app/page.jsp'],
  [['/app', 'page.jsp'], '/app/page.jsp'],
  [['', null, 'page.jsp'], 'page.jsp'],
  [['/', 'page.jsp'], '/page.jsp'],
  [[''], ''],
])('%j is one address', (parts, address) => {
  expect(joinAddress(...parts)).toBe(address);
});

test.each([
  ['theme/phone', undefined, undefined, 'theme/phone/'],
  ['theme/phone/', 'fulfilment/', 'fdf', 'fulfilment/theme/phone/fdf/'],
  [null, 'fulfilment', undefined, 'fulfilment/'],
])('the template folder of %s with %s and %s', (templates, prefix, suffix, folder) => {
  vq.preferences = { ...defaultPreferences, getTemplatesPath: () => templates };
  expect(getFWTemplatePath(prefix, suffix)).toBe(folder);
});

test.each([
  ['zav/orders/list_mobile.vqtpl', 'list_mobile.vqtpl', 'vqtpl', 'zav/orders/'],
  ['my.txtfiles/Page-1.HTML', 'Page-1.HTML', 'HTML', 'my.txtfiles/'],
])('%s is split', (path, fileName, extension, basePath) => {
  expect(splitPath(path)).toEqual({ fileName, extension, basePath });
});
