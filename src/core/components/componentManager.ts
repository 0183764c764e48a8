import { vq } from '../root';
import type { Component } from './component';

declare global {
  interface VqRoot {
    CompManager: typeof CompManager;
  }
}

const components = new Map<string, Component>();

/**
 * The live components by id. Only registered components can be found. They are removed when they
 * end.
 */
export const CompManager = {
  getCmp: (id: string) => components.get(id),
  registerCmp(id: string, component: Component): void {
    components.set(id, component);
  },
  removeCmp(id: string): void {
    components.delete(id);
  },
};

vq.CompManager = CompManager;
