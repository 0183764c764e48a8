/*
 * Defines a header whose getHeaderDOM returns a bare div as a string and draws no template, so no
 * logo is bound; its constructor still spaces the content.
 */
import { registerHeads } from '#kit/layouts/registerHeads';
import { Header } from '../header';

/** An empty header, for pages that embed the app. */
export class FrameHeader extends Header {
  protected get layout(): string {
    return 'frame';
  }

  protected override get spacing(): string {
    return 'vq-menu-headerbuffer';
  }

  override getHeaderDOM(): string {
    return '<div id="iframeheader"></div>';
  }

  override applyTemplate(): void {}

  applySideBarTemplate(): void {}
}

registerHeads('JQTBS', 'zaviframe', { header: FrameHeader }, 'zav.iframelayout.menu');
