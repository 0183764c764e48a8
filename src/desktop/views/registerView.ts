import { VLCR } from '#core/registries/componentRegistry';
import type { ViewType } from '#workspace/widgets/viewTypes';
import type { Component } from '../toolkit/base/component';
import type { ViewSettings } from './view';

/** The renderer builds the views of this type from the class. Other bindings give theirs other settings. */
export function registerView(
  VIEW_TYPE: ViewType,
  view: new (settings: ViewSettings) => Component,
): void {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, view as never);
}
