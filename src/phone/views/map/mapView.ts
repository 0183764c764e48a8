/*
 * Requests the widget's records, keeps the places in them and pins these on a map. An answer leads
 * through the template to the holder element and from there to the map; a refresh joins in at the
 * holder if the dates are unchanged, and otherwise begins with a new request. At most one map is
 * open, because its closing function is kept and called before the next map opens and when the
 * view ends.
 */
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { readListValue } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { type Place, placesIn } from '#kit/views/places';
import { announceFirstDrawing, announceToLaunch } from '#kit/views/viewAnnouncements';
import { ViewLoads } from '#kit/views/viewLoads';
import { phoneRequests } from '#kit/widgets/requests/phoneRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { systemPreferences } from '#metadata/preferences/preferences';
import { WidgetView } from '../widgetView';
import './mapView.css';

/** Shows the places in the widget's records. */
export class MapView extends WidgetView {
  declare private places: Place[];
  /** The dates that the user had chosen when the places on show were requested. */
  private dates?: RequestParams;
  private closeMap?: () => void;
  declare private loads: ViewLoads;

  protected override start(): void {
    this.places = [];
    this.loads = new ViewLoads(this, this.failedLoad, 'Map');
    // Looked up only at the end, since each drawing puts in another function.
    this.own(() => this.closeMap?.());
    this.requestPlaces();
  }

  private requestPlaces(): void {
    // Read before the request goes out, because the user may choose other dates while it runs.
    const dates = this.portlet?.dateFilters;
    this.loads.load(viewRequest(phoneRequests.map, this), (value) => {
      this.dates = dates;
      this.places = placesIn(readListValue(value).records);
      this.createComponent();
    });
  }

  createComponent(): void {
    this.draw('mapview.vqtpl', this.md, (markup) => this.applyTemplate(markup));
  }

  applyTemplate(markup: string): void {
    if (!this.elem) return;
    $(this.elem).empty().append(markup);
    this.loadMap();
  }

  /** Draws the same places again, unless the user has chosen other dates. */
  refresh(): void {
    // Compares the objects and not their contents, so a new object with equal dates also leads to
    // a request.
    if (this.portlet?.dateFilters === this.dates) this.loadMap();
    else this.requestPlaces();
  }

  private loadMap(): void {
    const [holder] = $(this.elem).find<HTMLElement>('.map-holderCls');
    // Before the template has been drawn there is no holder, and a refresh then does nothing.
    if (!holder) return;
    // Not awaited, so the announcements below may go out before the map appears. `drawMap` catches
    // its own errors.
    this.drawMap(holder);
    announceFirstDrawing(this, this);
    announceToLaunch(this.widgetId, this);
  }

  /** The map's library is large, so it is loaded with the first map. */
  private async drawMap(holder: HTMLElement): Promise<void> {
    try {
      const { openMap } = await import('#kit/map/map');
      // A map opened after the view's end would stay open, as the closing has already run.
      if (this.hasEnded) return;
      // Nothing is awaited between closing and opening, so overlapping drawings cannot leave two
      // maps.
      this.closeMap?.();
      this.closeMap = openMap(holder, this.places, systemPreferences.getMapTilesUri());
    } catch (error) {
      LOGGER.error('The map cannot be shown.', error);
      holder.textContent = frameworkText('LBL_NO_MAPS_AVAILABLE');
    }
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MAP' }, MapView);
publish('vq.view.mapView', MapView);
