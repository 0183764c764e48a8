import { LOGGER } from '../log/logger';
import { vq } from '../root';

declare global {
  interface VqRoot {
    require: typeof require;
    getScripts: typeof getScripts;
  }
}

type Place = 'head' | 'body';

function addScript(file: string, callback: () => void, place?: Place): void {
  const script = document.createElement('script');
  script.type = 'module';
  script.async = false;
  script.src = file;
  script.addEventListener('load', () => callback());
  script.addEventListener('error', () => {
    LOGGER.error(`The script ${file} could not be loaded.`);
    callback();
  });
  (place === 'body' ? document.body : document.head).append(script);
}

function addStyleSheet(file: string): void {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.href = file;
  document.head.append(link);
}

/** Adds a script or a style sheet to the page. Only a script calls back, after a failure too. */
export function require(file: string, callback = () => {}, place?: Place): void {
  if (/\.js$/i.test(file)) addScript(file, callback, place);
  else if (/\.css$/i.test(file)) addStyleSheet(file);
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
