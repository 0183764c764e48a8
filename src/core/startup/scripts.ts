import { LOGGER } from '../log/logger';
import { vq } from '../root';
import { addToPage, scriptElement, styleSheetElement } from './pageFiles';

declare global {
  interface VqRoot {
    require: typeof require;
    getScripts: typeof getScripts;
  }
}

type ParentName = 'head' | 'body';

function addScript(file: string, callback: () => void, parent?: ParentName): void {
  const done = (isLoaded: boolean) => {
    if (!isLoaded) LOGGER.error(`The script ${file} could not be loaded.`);
    callback();
  };
  addToPage(scriptElement(file), done, parent === 'body' ? document.body : document.head);
}

/** Adds a script or a style sheet to the page. Only a script calls back, even after a failure. */
export function require(file: string, callback = () => {}, parent?: ParentName): void {
  if (/\.js$/i.test(file)) addScript(file, callback, parent);
  else if (/\.css$/i.test(file)) addToPage(styleSheetElement(file));
  else LOGGER.log('Unknown file type to load.');
}

/** Loads scripts one after the other. They are given as a list, or as a text with commas. */
export function getScripts(
  files: string | string[],
  callback = () => {},
  parent?: ParentName,
): void {
  const [first, ...others] = String(files).split(',');
  if (first) require(first, () => getScripts(others, callback, parent), parent);
  else callback();
}

vq.require = require;
vq.getScripts = getScripts;
