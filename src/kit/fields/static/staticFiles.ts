/*
 * Shows stored files as links, and passes a tapped link's reference number to the form manager for
 * the download.
 */
import { type ShownFile, shownFiles } from '#forms/values/texts/shownFiles';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { StaticTextArea } from './staticTextArea';
import './staticFiles.css';

const createLink = ({ filename, attachmentRefNumber }: ShownFile): HTMLElement =>
  element(
    'a',
    { href: '#', class: 'staticFileUpload', refNo: attachmentRefNumber },
    element('bdi', {}, filename),
  );

/** Lists stored files, each as a link that downloads it. */
export class StaticFiles extends StaticTextArea {
  protected override build(): void {
    super.build();
    // The listener sits on the wrapper because showValue replaces the links with each new value.
    listen(this, this.wrapper, 'click', '.staticFileUpload', (event) => {
      // Otherwise the "#" link would change the address and scroll the page.
      event.preventDefault();
      const attachmentRefNumber = event.currentTarget.getAttribute('refNo') ?? '';
      this.formManager.downLoadFile({ attachmentRefNumber, bundleKey: this.bundleKey });
    });
  }

  /** Without files there is nothing to show. */
  protected override showValue(value: unknown): void {
    this.getControl()?.replaceChildren(...shownFiles(value).map(createLink));
  }
}
