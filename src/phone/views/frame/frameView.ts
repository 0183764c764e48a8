import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { framedAddress } from '#kit/document/framedAddress';
import { $ } from '#kit/document/jquery';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { drawTemplate } from '../../drawTemplate';
import { WidgetView } from '../widgetView';

/** Shows a page of its own in a frame. */
export class FrameView extends WidgetView {
  protected override start(): void {
    this.refresh();
  }

  /** Loads the page anew. */
  refresh(): void {
    const { VIEW_ID, FLD_DATA_SRC_ID } = this.viewMd;
    const context = {
      VIEW_TYPE: this.md.getViewType(),
      VIEW_ID,
      FLD_DATA_SRC_ID: framedAddress(FLD_DATA_SRC_ID),
    };
    drawTemplate('iframeadsview.vqtpl', context, (markup) => {
      if (this.hasEnded) return;
      $(this.elem).html(markup);
      announceDrawing(this);
    });
  }
}

for (const VIEW_TYPE of ['IFRAME', 'ADS']) {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, FrameView);
}
publish('vq.view.iframeAdsView', FrameView);
