import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { readListAnswer } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { type Place, placesIn } from '#kit/views/places';
import { announceFirstDrawing, announceToLaunch } from '#kit/views/viewAnnouncements';
import { phoneRequests } from '#kit/widgets/requests/phoneRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { systemPreferences } from '#metadata/preferences/preferences';
import { WidgetView } from '../widgetView';
import './mapView.css';

/** Shows the places in the widget's records. */
export class MapView extends WidgetView {
  declare private places: Place[];
  /** The dates that the user had chosen when the places were requested. */
  declare private dates?: RequestParams;
  declare private closeMap?: () => void;

  protected override start(): void {
    this.places = [];
    this.own(() => this.closeMap?.());
    this.requestPlaces();
  }

  private requestPlaces(): void {
    const dates = this.portlet?.dateFilters;
    this.dates = dates;
    const { failedLoad } = this;
    let isAnswered = false;
    ajax({
      params: viewRequest(phoneRequests.map, this),
      needsBody: true,
      success: this.whileAlive((answer) => {
        isAnswered = true;
        if (this.dates !== dates) return;
        failedLoad.end();
        this.places = placesIn(readListAnswer(answer).records);
        this.createComponent();
      }),
      // After a failed request, the next refresh tries again.
      complete: () => {
        if (isAnswered || this.dates !== dates) return;
        this.dates = undefined;
        failedLoad.tell();
      },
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
    if (this.portlet?.dateFilters === this.dates) this.loadMap();
    else this.requestPlaces();
  }

  private loadMap(): void {
    const [holder] = $(this.elem).find<HTMLElement>('.map-holderCls');
    if (!holder) return;
    this.drawMap(holder);
    announceFirstDrawing(this, this);
    announceToLaunch(this.widgetId, this);
  }

  /** The map's library is large, so it is loaded with the first map. */
  private async drawMap(holder: HTMLElement): Promise<void> {
    try {
      const { openMap } = await import('#kit/map/map');
      if (this.hasEnded) return;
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
