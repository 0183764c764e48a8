import { vq } from '#core/root';
import type { BrowserWindow, Ok } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnvUtil {
    browser: typeof browser;
  }
}

export interface BrowserParameters {
  url: string;
  /** Options like "location=yes,hidden=yes". */
  options?: string;
}

/** A script to run in the current page, or a style to insert into it. */
export interface PageParameters {
  scriptObj: { code: string };
  callback?: Ok<unknown>;
}

type WindowCallback = Ok<{ url: string }>;

/** The latest call stores its parameters on the window. */
export interface BrowserReference extends BrowserWindow {
  params?: PageParameters;
  success?: WindowCallback;
}

type Open = (parameters: BrowserParameters) => BrowserReference | undefined;
type ChangePage = (reference: BrowserReference | undefined, parameters: PageParameters) => void;
type Subscribe = (reference: BrowserReference | undefined, callback: WindowCallback) => void;

interface BrowserOperations {
  open: Open;
  openExternal: Open;
  executeScript: ChangePage;
  insertCSS: ChangePage;
  onLoadStart: Subscribe;
  onLoadError: Subscribe;
  onLoadStop: Subscribe;
  exit: Subscribe;
}

const opening = { feature: 'open external browser' };

const passOnWindow =
  (member: 'params' | 'success') =>
  (reference: BrowserReference | undefined, given: unknown): unknown[] => [
    reference && Object.assign(reference, { [member]: given }),
  ];

const changing = { pass: passOnWindow('params') };
const subscribing = { pass: passOnWindow('success') };

/** Shows web pages in a window over the app. */
export const browser = createFacade<BrowserOperations>('browser', {
  open: opening,
  openExternal: opening,
  executeScript: { ...changing, feature: 'execute script' },
  insertCSS: changing,
  onLoadStart: subscribing,
  onLoadError: subscribing,
  onLoadStop: subscribing,
  exit: subscribing,
});

vq.env.util.browser = browser;
