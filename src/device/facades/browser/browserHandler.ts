import { type BrowserWindow, container } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { BrowserParameters, BrowserReference } from './browser';

function openWindow(
  { url, options = '' }: BrowserParameters,
  target: '_self' | '_blank',
): BrowserReference | undefined {
  if (container.openBrowser) return container.openBrowser(url, target, options);
  logMissingPlugin('browser.open skipped');
}

/** The next subscription overwrites `success`, so it is read at once. */
function subscribe(
  reference: BrowserReference | undefined,
  event: Parameters<BrowserWindow['on']>[0],
): void {
  if (reference?.success) reference.on(event, reference.success);
}

export class HybridBrowserHandler extends DeviceHandler {
  open(parameters: BrowserParameters): BrowserReference | undefined {
    return openWindow(parameters, '_self');
  }

  openExternal(parameters: BrowserParameters): BrowserReference | undefined {
    return openWindow(parameters, '_blank');
  }

  executeScript(reference?: BrowserReference): void {
    if (!reference?.params) return;
    const { scriptObj, callback } = reference.params;
    reference.executeScript(scriptObj, callback);
  }

  insertCSS(reference?: BrowserReference): void {
    if (!reference?.params) return;
    const { scriptObj, callback } = reference.params;
    reference.insertCSS(scriptObj, callback);
  }

  onLoadStart(reference?: BrowserReference): void {
    subscribe(reference, 'loadstart');
  }

  onLoadError(reference?: BrowserReference): void {
    subscribe(reference, 'loaderror');
  }

  onLoadStop(reference?: BrowserReference): void {
    subscribe(reference, 'loadstop');
  }

  exit(reference?: BrowserReference): void {
    subscribe(reference, 'exit');
  }
}
