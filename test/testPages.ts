import { isBrowserTest, runsAlone, testFiles } from './testFiles.ts';

/**
 * The pages on which browser tests run in parallel, with the folders of their files. The first matching line counts.
 * No page may contain code of two bindings, and all need about the same time.
 */
const folders: Record<string, string[]> = {
  'phone-suites': ['test/suites/phone/'],
  'phone-forms': ['test/phoneForms/'],
  phone: ['src/phone/', 'test/phone', 'test/marketplace/', 'test/reports/'],
  'touch-suites': ['test/suites/touch/'],
  touch: ['src/touch/', 'test/touch'],
  'web-suites': ['test/suites/web/'],
  web: ['src/web/', 'test/web'],
  'desktop-suites': ['test/suites/desktop/'],
  'desktop-forms': ['test/desktopForms/'],
  'desktop-views': ['src/desktop/views/', 'test/desktopViews/'],
  desktop: ['src/desktop/', 'test/desktop'],
  foundation: ['src/', 'test/'],
};

const files = testFiles.filter(isBrowserTest);

const pageOf = (file: string) =>
  Object.keys(folders).find((page) => folders[page]?.some((folder) => file.startsWith(folder)));

/** The files that need a page of their own each. */
export const filesAlone = files.filter(runsAlone);

const together = files.filter((file) => !filesAlone.includes(file));

/** The files of a page, by its name. */
export const filesOf = (page: string): string[] => together.filter((file) => pageOf(file) === page);

export const sharedPages = Object.keys(folders);
