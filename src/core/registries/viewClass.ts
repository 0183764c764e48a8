import { type ComponentClass, VLCR } from './componentRegistry';

/** Bindings register their views under one of two criteria; only a view that has neither is an error. */
export const findViewClass = (viewType: string): ComponentClass | undefined =>
  VLCR.findCmp({ COMP_TYPE: 'APP', VIEW_TYPE: viewType }) ?? VLCR.getCmp({ COMP_TYPE: viewType });
