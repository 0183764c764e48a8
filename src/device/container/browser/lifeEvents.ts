import type { LifeEvent } from '../container';

let translating = false;
let ready = false;

const raise = (event: LifeEvent) => document.dispatchEvent(new Event(event));

/**
 * The events are document events of the same name. So a test or the console can also raise events
 * that a browser does not have, such as "backbutton".
 */
export function onLifeEvent(event: LifeEvent, run: () => void): void {
  if (!translating) translateBrowserEvents();
  if (event === 'deviceready' && ready) run();
  else document.addEventListener(event, () => run());
}

function translateBrowserEvents(): void {
  translating = true;
  addEventListener('online', () => raise('online'));
  addEventListener('offline', () => raise('offline'));
  document.addEventListener('visibilitychange', () => raise(document.hidden ? 'pause' : 'resume'));
  if (document.readyState === 'loading') addEventListener('DOMContentLoaded', tellReady);
  else tellReady();
}

/** Pages register their listener while they load, so the event is raised asynchronously. */
function tellReady(): void {
  setTimeout(() => {
    ready = true;
    raise('deviceready');
  });
}
