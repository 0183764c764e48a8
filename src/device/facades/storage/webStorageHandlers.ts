/*
 * Reads and writes the browser's two storages. The base class holds the shared logic, and each
 * subclass supplies its storage through getStorage, which is asked anew at every access.
 */
import { isEmpty } from '#core/values/kinds';
import { DeviceHandler } from '../deviceHandler';

abstract class WebStorageHandler extends DeviceHandler {
  protected abstract getStorage(): Storage | undefined;

  setItem(record: object): void {
    if (isEmpty(record)) return;
    // The members count by position, so { id: 'a', text: 'b' } stores 'b' under 'a'.
    const [key, value] = Object.values(record);
    this.getStorage()?.setItem(key, value);
  }

  getItem(key: string): string | null | undefined {
    return this.getStorage()?.getItem(key);
  }
}

export class HybridLocalHandler extends WebStorageHandler {
  protected getStorage() {
    return globalThis.localStorage;
  }
}

export class HybridSessionHandler extends WebStorageHandler {
  protected getStorage() {
    return globalThis.sessionStorage;
  }
}
