/*
 * Draws the footer in two steps: the constructor only keeps its settings, and getFooterDOM fills
 * the remaining members and has the template drawn, whose markup then goes to the end of the
 * parent.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { applicationLayout } from '#metadata/holders/applicationLayout';
import type { EdgeConfig } from '#workspace/contract/viewport';
import './edges.css';
import './footer.css';

/** A footer with one line of text. Its template reads its members. */
export class TouchFooter {
  readonly customJSON: typeof applicationLayout;
  readonly footerData: object;
  readonly parentElem: string;
  FOOTER_REQ = false;
  footerCopyrights = '';

  constructor({ config, md = {}, parentElem }: EdgeConfig) {
    this.customJSON = config;
    this.footerData = md;
    this.parentElem = parentElem;
  }

  /**
   * A getter, so that a subclass can name another template and keep the rest.
   */
  protected get template(): string {
    return 'footer_template.vqtpl';
  }

  getFooterDOM(): void {
    // This and the next member must be set before drawing, because the template reads them from
    // this object.
    this.FOOTER_REQ = this.customJSON.isFooterEnabled();
    this.footerCopyrights = frameworkText('LBL_COPYRIGHTS');
    drawTemplate(this.template, this, (markup) => this.applyTemplate(markup));
  }

  applyTemplate(markup: string): void {
    $(this.parentElem).append(markup);
  }
}
