/*
 * Puts the functions that build and measure widgets on `vq.jsutil`, and declares them there for
 * the type checker, so importing this module for its effect is enough.
 */
import { vq } from '#core/root';
import { gridIdOf } from '../header/headerId';
import { getMDForFormWidget, initiateWidgetForForm } from './formWidget';
import { initiateWidget } from './initiateWidget';
import * as partHeights from './partHeights';

const widgetBuilding = {
  initiateWidget,
  getMDForFormWidget,
  getListViewGridId: gridIdOf,
  initiateWidgetForForm,
  ...partHeights,
};

type WidgetBuilding = typeof widgetBuilding;

declare global {
  interface VqJsutil extends WidgetBuilding {}
}

Object.assign(vq.jsutil, widgetBuilding);
