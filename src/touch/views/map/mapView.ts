import { VLCR } from '#core/registries/componentRegistry';
import type { GivenLocation } from '#kit/views/places';
import { TouchView } from '../touchView';
import { MapWidget } from './mapWidget';

/** Shows where the widget's records are. */
export class MapView extends TouchView {
  declare drawing: MapWidget;

  protected override start(): void {
    const { appendTO: parent, widgetId: widgetID, md: VIEW_MD, failedLoad } = this;
    this.drawing = new MapWidget({
      parent,
      utilityScope: { widgetID, appEventRegistry: this.appEvents },
      viewConf: { widgetID, VIEW_MD },
      failedLoad,
    });
    this.own(() => this.drawing.destroy());
  }

  /** The markers on the map by latitude and longitude, joined by "|". */
  get markers() {
    return this.drawing.markers;
  }

  /** Marks other places, which business code names. */
  setMarkers(locations?: GivenLocation[]): void {
    this.drawing.setMarkers(locations);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'MAP' }, MapView);
