import { LOGGER } from '#core/log/logger';

const operations = {
  getItem(this: Record<string, string>, name: string) {
    return Object.hasOwn(this, name) ? this[name] : null;
  },
  setItem(this: Record<string, string>, name: string, value: unknown) {
    this[name] = String(value);
  },
  removeItem(this: Record<string, string>, name: string) {
    delete this[name];
  },
  clear(this: Record<string, string>) {
    for (const name of Object.keys(this)) delete this[name];
  },
};

const names = ['localStorage', 'sessionStorage'] as const;

/** Tests of plain rules have no page. */
const isOnPage = 'document' in globalThis;

/**
 * Some browsers refuse the storage, as for a page of another site's frame, and throw at each reading of its name. The page
 * then keeps its data as long as it is open.
 */
for (const name of isOnPage ? names : []) {
  try {
    window[name].getItem('');
  } catch (error) {
    LOGGER.error(`The browser refuses the ${name}`, error);
    Object.defineProperty(window, name, { configurable: true, value: Object.create(operations) });
  }
}
