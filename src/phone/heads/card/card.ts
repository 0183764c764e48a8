/*
 * Gives the card layout a header that switches between a landing page look and a workspace look,
 * and a footer whose dock follows the same distinction. The header starts with the landing page
 * look, and each WORKSPACE_CHANGE message moves it to the workspace look. Going home turns it back
 * if a landing page exists.
 */
import { MessageBus } from '#core/bus/messageBus';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import { hasLandingPage } from '#kit/layouts/landingPage';
import { registerHeads } from '#kit/layouts/registerHeads';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { EdgeConfig } from '#workspace/contract/viewport';
import { writeTitle } from '../currentWorkspace';
import { Footer } from '../footer';
import { Header } from '../header';
import { stickWhenScrolled } from '../stickyHeader';
import './cardMaster';
import { markHeader, showHomePage } from './cardPage';
import './al-card-footer.vqtpl';
import './al-card-header.vqtpl';
import './card.css';
import '../userPanel';

const stickyParts = [
  '[data-item-id="vq-al-card__header"]',
  '[data-item-id="vq_logo"]',
  '#HEADER_DIV',
  '[data-item-id="vq-ws-title"]',
  '#CONTENT_DIV',
  '[data-item-id="vq-user-details"]',
  '[data-item-id="vq-card-desktop__ws-user-info"]',
  '[data-item-id="clicker"]',
];

class CardHeader extends Header {
  constructor(configuration: EdgeConfig) {
    super(configuration);
    markHeader(true);
    // A link or the back key may also open a workspace.
    MessageBus.subscribe('WORKSPACE_CHANGE', 'vq.applnlayout.card', this, () => markHeader(false));
  }

  protected get layout(): string {
    return 'card';
  }

  override applyTemplate(markup: string): void {
    super.applyTemplate(markup);
    stickWhenScrolled(stickyParts);
  }

  /**
   * The general title goes in first, so a title that the base class writes afterwards replaces it.
   */
  protected override showTitle(): void {
    writeTitle(frameworkText('VARNEL_TECHNOLOGY'));
    super.showTitle();
  }

  protected override showHome(): void {
    super.showHome();
    if (hasLandingPage()) showHomePage();
    $('[data-item-id="floating-container"]').remove();
  }
}

class CardFooter extends Footer {
  protected get layout(): string {
    return 'card';
  }

  /**
   * The base constructor reads this getter while it makes the dock, so it must not depend on
   * instance fields of this class, which would not be set yet.
   */
  protected override get leadsToLandingPage(): boolean {
    return hasLandingPage();
  }

  /** Shows the dock, unless the landing page is open by the time the footer's template arrives. */
  protected override settleDock(): void {
    // The base class would hide the dock here. CardMaster hides it when it draws the landing page,
    // so this override only has to reveal it.
    if (!workspaceMetadata.isCardMasterScreen()) workspaceMetadata.getAppDock()?.showAppDock?.();
  }
}

registerApplicationLayout('CARD', 'CARDMASTER');
registerHeads('JQTBS', 'card', { header: CardHeader, footer: CardFooter });
