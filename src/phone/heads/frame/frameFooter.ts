import { registerHeads } from '#kit/layouts/registerHeads';
import { Footer } from '../footer';

/** An empty footer, for pages that embed the app. */
export class FrameFooter extends Footer {
  protected get layout(): string {
    return 'frame';
  }

  override getFooterDOM(): string {
    return '<div id="iframefooter"></div>';
  }

  protected override bind(): void {}
}

registerHeads('JQTBS', 'zaviframe', { footer: FrameFooter }, 'zav.iframelayout.menu');
