import { Observable } from '#core/events/observable';
import type { BrowserWindow } from '../container';
import { hiddenFrame, newWindow } from './pageHosts';
import { later } from './phoneData';
import { readableDocument, watchPage } from './windowPage';

interface RunScript extends HTMLScriptElement {
  answer?: unknown;
}

/** Opens a page over the app. With "hidden=yes", it stays hidden until `show` is called. */
export function openBrowser(address: string, _target: string, options: string): BrowserWindow {
  const isHidden = options.split(',').includes('hidden=yes');
  const events = new Observable();
  const host = (isHidden ? hiddenFrame : newWindow)(address, (page) => {
    watchPage(page, address, (event, url) => events.raiseEvent(event, { url }));
  });
  return {
    on: (event, run) => events.on(event, run),
    executeScript({ code }, ok) {
      const script = addToPage(host.page, 'script', `document.currentScript.answer = ${code}`);
      script?.remove();
      later(() => ok?.(script ? [(script as RunScript).answer] : []));
    },
    insertCSS({ code }, ok) {
      addToPage(host.page, 'style', code);
      later(() => ok?.());
    },
    show: host.show,
    close: host.close,
  };
}

function addToPage(page: Window | null, tag: 'script' | 'style', text: string) {
  const parent = readableDocument(page)?.documentElement;
  const element = parent?.ownerDocument.createElement(tag);
  if (element) {
    element.textContent = text;
    parent?.append(element);
  }
  return element;
}
