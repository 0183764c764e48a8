/*
 * Shows the address from the view's metadata in a frame, or as a link if it is a PDF. The first
 * drawing and every refresh take the same path, which reads the settings anew and replaces the
 * markup.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { framedAddress } from '#kit/document/frames/framedAddress';
import { documentLink, frameRights, isPdf } from '#kit/document/frames/pageFrame';
import { $ } from '#kit/document/jquery';
import { frameContext, frameSettings } from '#kit/views/frameSettings';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { viewTitle } from '#kit/widgets/frame/frameFields';
import { WidgetView } from '../widgetView';
import './frameView.css';

/** Shows another page in a frame. */
export class FrameView extends WidgetView {
  protected override start(): void {
    this.refresh();
  }

  /** Reloads the page. */
  refresh(): void {
    const settings = frameSettings(this.viewMd);
    const address = framedAddress(settings.address);
    const isDocument = isPdf(address);
    // A PDF's address is left out of the frame, which would otherwise begin to load it before the
    // link takes its place.
    const context = {
      ...frameContext(settings, isDocument ? '' : address),
      title: viewTitle(this.md),
      frameRights,
    };
    this.draw('iframeadsview.vqtpl', context, (markup) => {
      $(this.elem).html(markup);
      if (isDocument) this.elem.querySelector('iframe')?.replaceWith(documentLink(address));
      // Comes last, so that listeners find the link already in place.
      announceDrawing(this);
    });
  }
}

// Both view types differ only in their metadata, so they share the class.
for (const VIEW_TYPE of ['IFRAME', 'ADS'] as const) {
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, FrameView);
}
publish('vq.view.iframeAdsView', FrameView);
