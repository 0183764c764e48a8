import { expect, test } from 'vitest';
import { moduleList } from './moduleList';

const entry = (id: string, ...DPNDS: string[]) => ({ URL: `${id}.js`, DPNDS });

test('modules name their files, those that they need first', () => {
  expect([moduleList.getJsMetaData('BASE'), moduleList.isOrderRequired('BASE')]).toEqual(['', 'N']);
  moduleList.setJsFilesLoaderMetadata({
    URL_CONTEXT_ROOT: '/m/',
    BASE: { URL: 'BASE.js', preserveOrder: 'Y' },
    LIST: entry('LIST', 'BASE'),
    CHART: entry('CHART', 'BASE'),
    SCREEN: entry('SCREEN', 'LIST', 'CHART'),
    LOST: entry('LOST', 'NOWHERE'),
    EGG: entry('EGG', 'HEN'),
    HEN: entry('HEN', 'EGG'),
  });
  const files = (id: string) => moduleList.getJsMetaData(id);
  expect(files('BASE')).toBe('/m/BASE.js');
  expect(files('SCREEN')).toBe('/m/BASE.js,/m/LIST.js,/m/BASE.js,/m/CHART.js,/m/SCREEN.js');
  expect(files('LOST')).toBe(',/m/LOST.js');
  expect(files('EGG')).toBe('/m/HEN.js,/m/EGG.js');
  expect([files('NOWHERE'), files('constructor')]).toEqual(['', '']);
  expect(['BASE', 'LIST', 'NOWHERE'].map(moduleList.isOrderRequired)).toEqual([
    'Y',
    undefined,
    'N',
  ]);
});

test.each(['', null] as const)('the list may have %j in place of what is missing', (nothing) => {
  moduleList.setJsFilesLoaderMetadata({
    URL_CONTEXT_ROOT: nothing,
    BASE: { URL: 'BASE.js', DPNDS: nothing },
  });
  expect(moduleList.getJsMetaData('BASE')).toBe('BASE.js');
});
