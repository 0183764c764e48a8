import { needs } from '#core/needs';
import { getTemplatePath } from '#core/values/templateFiles';
import { appDetailsLoaded } from '#device/startUp/detailsRequest';
import { isFromEdge } from '#kit/document/gestures/gestures';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { isRightToLeft } from '#kit/layouts/direction';
import { sideBarList } from '#kit/layouts/workspaceLists';
import { markWorkspace } from '../currentWorkspace';
import { Drawer } from '../drawer';
import { MenuHeader } from '../menu/menuHeader';
import { isPageCovered } from '../pageCover';
import { stickWhenScrolled } from '../stickyHeader';
import { bindFontSizes, bindLanguageChoice } from './userChoices';

const stickyParts = [
  '[data-item-id="vq-al-menu__header"]',
  '[data-item-id="vq_sidebar_menu_toggler"]',
  '[data-item-id="vq_logo"]',
  '#HEADER_DIV ul',
  '[data-item-id="vq-ws-title"]',
  '[data-item-id="vq-al__menu-sidebar"]',
  '#CONTENT_DIV',
  '[data-item-id="vq-user-details"]',
  '[data-item-id="vq-menu-desktop__ws-user-info"]',
  '[data-item-id="vq-menu__ws-ws-menu-toggler"]',
  '[data-item-id="clicker"]',
];

/** The marketplace's own header. A swipe from the edge of the screen opens its side bar. */
export class MarketplaceHeader extends MenuHeader {
  protected override get layout(): string {
    return 'zav-menu';
  }

  /** A browser also gets the bars of a wide screen, which the phone's app never shows. */
  protected override get headerFile(): string {
    return needs.isHybrid ? super.headerFile : 'al-zav-wide-header.vqtpl';
  }

  protected override get templateFolder(): string {
    return `${getTemplatePath()}/zav/fulfilment`;
  }

  protected override getContext(): object {
    return { ...super.getContext(), HYBRID_FLAG: needs.isHybrid };
  }

  override applyTemplate(markup: string): void {
    super.applyTemplate(markup);
    const header = $(this.parentElem);
    const menu = new Drawer(
      header.find('.zav-menu'),
      header.find('.zav-menu__overlay'),
      isRightToLeft() ? 'left' : 'right',
    );
    listen(pageOwner, header, 'click', '.zav-head__menu', () => menu.open());
    listen(pageOwner, header, 'click', '.zav-menu a:not([data-toggle])', () => menu.close());
    bindLanguageChoice(header);
    bindFontSizes(header);
    if (!needs.isHybrid) void appDetailsLoaded().then(() => this.updateUserMenu());
  }

  /**
   * The user's name and rights may come later than the header. Only what depends on them is drawn anew, since the user
   * may have opened a menu of the bar by then.
   */
  private updateUserMenu(): void {
    this.drawHeader((markup) => {
      const drawn = $(markup);
      for (const part of ['.zav-head__user', '.zav-head__user-menu']) {
        $(this.parentElem).find(part).html(drawn.find(part).html());
      }
    });
  }

  override applySideBarTemplate(markup: string): void {
    super.applySideBarTemplate(markup);
    document.addEventListener(isRightToLeft() ? 'swipeleft' : 'swiperight', ({ detail }) => {
      if (isFromEdge(detail) && !isPageCovered()) this.openSideBar();
    });
    stickWhenScrolled(stickyParts);
  }

  /** Does nothing, since this header has no title. */
  protected override showTitle(): void {}

  /** Leads home even if a screen has replaced the logo's action. */
  protected override goHome(): void {
    if (this.sideBar?.isOpen()) this.sideBar.close();
    this.showHome();
    this.askContainer(this);
  }

  protected override showHome(): void {
    super.showHome();
    markWorkspace(sideBarList, this.getHomeWorkspaceId());
  }
}
