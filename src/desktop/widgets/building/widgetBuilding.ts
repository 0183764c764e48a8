import { vq } from '#core/root';
import { initiateWidget } from './initiateWidget';

const widgetBuilding = { initiateWidget };

type WidgetBuilding = typeof widgetBuilding;

declare global {
  interface VqJsutil extends WidgetBuilding {}
}

Object.assign(vq.jsutil, widgetBuilding);
