import { VLCR } from '#core/registries/componentRegistry';
import type { ViewType } from '#workspace/widgets/viewTypes';
import type { Component } from '../toolkit/base/component';
import type { ViewSettings } from './view';

/**
 * Registers the class of a type of view, from which the renderer builds it. Other bindings pass other settings to
 * their views.
 */
export function registerView(
  VIEW_TYPE: ViewType,
  view: new (settings: ViewSettings) => Component,
): void {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, view as never);
}
