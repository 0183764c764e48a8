import { Lifetime } from '#core/components/lifetime';
import { vq } from '#core/root';
import { listen } from '#kit/document/listen';
import { drawTemplate } from '#kit/views/drawTemplate';
import { bottomBar, pressButton } from '#kit/widgets/frame/bottomBar';
import { frameParts } from '#kit/widgets/frame/frameParts';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { Portlet } from './portlet';

type Frame = Pick<Portlet, 'viewConf' | 'findOwn' | 'setAppBBARHandlers' | 'whileAlive'>;

const file = 'portletFooterTemplate.vqtpl';

/** Draws the bar of buttons below a widget's view, and passes on their taps. */
export class PortletFooter {
  /** The buttons are bound again for each view. */
  private taps?: Lifetime;

  constructor(private readonly frame: Frame) {}

  /** Few widgets have buttons, so the template loads for those, while the view waits to be drawn. */
  prefetch(): void {
    if (this.element.length === 0) return;
    vq.templateManager.createTemplate(file, {}, vq.util.getFWTemplatePath()).prefetch();
  }

  draw(md: WidgetMetadata): void {
    if (this.element.length === 0) return;
    // The user may have gone on to another workspace before the template has loaded.
    const show = this.frame.whileAlive((markup: string) => {
      this.element.html(markup);
      this.frame.setAppBBARHandlers();
    });
    drawTemplate(file, bottomBar(md), show);
  }

  bindButtons(): void {
    const { viewConf } = this.frame;
    this.taps?.end();
    this.taps = new Lifetime();
    listen(this.taps, this.element, 'click', '[system_btn_ind]', (event) => {
      event.preventDefault();
      const source = event.currentTarget;
      const isSystemButton = source.getAttribute('system_btn_ind') === 'Y';
      const button = { id: source.dataset.itemId, isSystemButton, source };
      if (viewConf.renderer) pressButton(button, viewConf.renderer, viewConf);
    });
  }

  private get element(): JQuery {
    return this.frame.findOwn(frameParts.footer);
  }
}
