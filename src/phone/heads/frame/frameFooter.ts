import { Footer } from '../footer';
import { registerHeads } from '../registerHeads';

/** Keeps the place of a foot. */
export class FrameFooter extends Footer {
  protected get layout(): string {
    return 'frame';
  }

  override getFooterDOM(): string {
    return '<div id="iframefooter"></div>';
  }

  protected override bind(): void {}
}

registerHeads('zaviframe', { footer: FrameFooter }, 'zav.iframelayout.menu');
