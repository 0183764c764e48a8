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

/** The after-steps of one request share this result. Filters may add to it. */
export interface FilterResult {
  /** Holds the answer, or the request itself when it failed or came back empty. */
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

/** Whoever shows that the app is busy listens to these. */
export const announce = (event: 'ajaxStart' | 'ajaxComplete') =>
  document.dispatchEvent(new CustomEvent(event));

/**
 * The steps around every request: forwards before it is sent, backwards after its answer.
 * A failing before-step keeps the request back; a failing after-step keeps no answer from its caller.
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
