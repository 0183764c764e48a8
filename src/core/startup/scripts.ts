import { LOGGER } from '../log/logger';
import { vq } from '../root';
import { addToPage, scriptElement, styleSheetElement } from './pageFiles';

declare global {
  interface VqRoot {
    require: typeof require;
    getScripts: typeof getScripts;
  }
}

type Place = 'head' | 'body';

function addScript(file: string, callback: () => void, place?: Place): void {
  const done = (isLoaded: boolean) => {
    if (!isLoaded) LOGGER.error(`The script ${file} could not be loaded.`);
    callback();
  };
  addToPage(scriptElement(file), done, place === 'body' ? document.body : document.head);
}

/** Adds a script or a style sheet to the page. Only a script calls back, after a failure too. */
export function require(file: string, callback = () => {}, place?: Place): void {
  if (/\.js$/i.test(file)) addScript(file, callback, place);
  else if (/\.css$/i.test(file)) addToPage(styleSheetElement(file));
  else LOGGER.log('Unknown file type to load.');
}

/** Loads scripts strictly one after the other, given as a list or as text with commas. */
export function getScripts(files: string | string[], callback = () => {}, place?: Place): void {
  const [first, ...others] = String(files).split(',');
  if (first) require(first, () => getScripts(others, callback, place), place);
  else callback();
}

vq.require = require;
vq.getScripts = getScripts;
