import { LOGGER } from '../log/logger';
import { vq } from '../root';
import { isFunction, isString } from '../values/kinds';
import type { PreparedRequest } from './requestConfig';

declare global {
  interface VqRoot {
    FilterChain: typeof FilterChain;
    Filters: typeof Filters;
  }
}

/** All after-steps of a request share this result. Filters may add to it. */
export interface FilterResult {
  /** The answer, or the request itself if it has failed or the answer is empty. */
  resp: unknown;
  config?: PreparedRequest;
  [added: string]: unknown;
}

export interface Filter {
  name: string;
  before?(config: PreparedRequest): void;
  after?(result: FilterResult, config: PreparedRequest): void;
}

export type FilterFactory = () => Filter;

interface ChainEntry {
  id: string;
  filter: Filter;
  scope: unknown;
}

/** Code that shows the app as busy listens to these events. */
export const announce = (event: 'ajaxStart' | 'ajaxComplete') =>
  document.dispatchEvent(new CustomEvent(event));

/**
 * The steps before and after every request. Those after the answer run in reverse order. If a
 * before-step fails, the request is not sent. If an after-step fails, the caller still gets the
 * answer.
 */
export class FilterChain {
  private entries: ChainEntry[] = [];

  add(factory: FilterFactory, scope: unknown = globalThis): boolean {
    if (!isFunction(factory)) {
      LOGGER.warn('filter callback is not an function. This will be ignored...');
      return false;
    }
    const filter = factory.call(scope);
    if (!isString(filter.name) || filter.name === '') {
      LOGGER.error('Filter Name is Mandatory. Filter Registation Failed.');
      return false;
    }
    this.entries.push({ id: filter.name, filter, scope });
    return true;
  }

  remove(name: string): void {
    this.entries = this.entries.filter(({ id }) => id !== name);
  }

  pre(config: PreparedRequest): { stop: boolean } {
    for (const { filter, scope } of this.entries) filter.before?.call(scope, config);
    announce('ajaxStart');
    return { stop: false };
  }

  post(result: FilterResult, config: PreparedRequest): void {
    for (const { filter, scope } of [...this.entries].reverse()) {
      try {
        filter.after?.call(scope, result, config);
      } catch (error) {
        LOGGER.error(error);
      }
    }
    announce('ajaxComplete');
  }
}

const chains: Record<string, FilterChain> = Object.create(null);

export const Filters = {
  register(module: string, factory: FilterFactory, scope?: unknown): void {
    chains[module] ??= new FilterChain();
    chains[module].add(factory, scope);
  },
  unregister(module: string, name: string): void {
    chains[module]?.remove(name);
  },
  get: (module: string): FilterChain | undefined => chains[module],
};

vq.FilterChain = FilterChain;
vq.Filters = Filters;
