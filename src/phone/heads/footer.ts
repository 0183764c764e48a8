import { VLCR } from '#core/registries/componentRegistry';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { EdgeConfig } from '#workspace/contract/viewport';
import { followScrolling } from './footerBar';
import './footer.css';

/** The base class of the footers of all application layouts, whose templates read its members. */
export abstract class Footer {
  readonly customJSON: typeof applicationLayout;
  readonly footerData: object;
  readonly parentElem: string;
  FOOTER_REQ = false;
  footerCopyrights = '';

  constructor({ config, md = {}, parentElem }: EdgeConfig) {
    this.customJSON = config;
    this.footerData = md;
    this.parentElem = parentElem;
    $(parentElem).addClass(this.spacing);
    // Others need not ask whether the layout wants a dock, since it is made only here.
    if (!workspaceMetadata.isWidgetCatalogRequired()) return;
    const dock = { parent: parentElem, homeButton: this.leadsToLandingPage };
    workspaceMetadata.setAppDock(VLCR.createInstance({ COMP_TYPE: 'APPDOCK' }, dock));
  }

  /** The part of the template's name that tells the layouts apart. */
  protected abstract get layout(): string;

  protected get templateFolder(): string | undefined {
    return undefined;
  }

  protected get spacing(): string {
    return 'vq-margintop-sm';
  }

  /** Returns whether the dock has an entry that leads to the landing page. */
  protected get leadsToLandingPage(): boolean {
    return false;
  }

  getFooterDOM(): void {
    this.FOOTER_REQ = this.customJSON.isFooterEnabled();
    this.footerCopyrights = frameworkText('LBL_COPYRIGHTS');
    drawTemplate(
      `al-${this.layout}-footer.vqtpl`,
      this.getContext(),
      (markup) => this.applyTemplate(markup),
      this.templateFolder,
    );
  }

  applyTemplate(markup: string): void {
    $(this.parentElem).append(markup);
    this.bind();
    if (this.customJSON.isLandingPageRequired()) this.settleDock();
  }

  protected getContext(): object {
    return this;
  }

  protected bind(): void {
    followScrolling();
  }

  /** Hides the dock on a landing page. The first workspace shows it. */
  protected settleDock(): void {
    workspaceMetadata.getAppDock()?.hideAppDock?.();
  }
}
