/*
 * Adds a side bar of workspaces to the common header. getHeaderDOM draws two templates, and each
 * passes its markup to its own apply method. The Drawer exists only once applySideBarTemplate has
 * run, so the methods that use it also work without it. Choosing a workspace closes the bar,
 * passes through leave, and then updates the mark, the menu toggler and the address.
 */
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { isRightToLeft } from '#kit/layouts/direction';
import { namedWorkspaces } from '#kit/layouts/namedWorkspaces';
import { sideBarList } from '#kit/layouts/workspaceLists';
import { leave } from '#kit/leaving/leave';
import { hasMenu } from '#kit/menus/menuTrees';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { markWorkspace } from '../currentWorkspace';
import { Drawer } from '../drawer';
import { Header } from '../header';
import { showUserPicture } from '../userControls';
import { workspaceInAddress } from '../workspaceInAddress';
import { bindMenuToggler, showMenuToggler } from './workspaceMenuToggler';

/** A header with a side bar that lists the workspaces. */
export class MenuHeader extends Header {
  protected sideBar?: Drawer;

  protected get layout(): string {
    return 'menu';
  }

  protected override get spacing(): string {
    return 'vq-menu-headerbuffer';
  }

  override getHeaderDOM(): void {
    super.getHeaderDOM();
    drawTemplate(
      `al-${this.layout}-sidebar.vqtpl`,
      { ...this.getUserContext(), MENU_WORKSPACES: namedWorkspaces() },
      (markup) => this.applySideBarTemplate(markup),
      this.templateFolder,
    );
  }

  /**
   * Sets the first state of the menu toggler in the template; later changes go through
   * showMenuToggler.
   */
  protected override getContext(): object {
    const workspaceId = workspaceMetadata.getCurrentWorkspaceId();
    return {
      ...super.getContext(),
      WORKSPACE_MENU: hasMenu(workspaceId),
      WS_MENU: frameworkText('LBL_WS_MENU'),
      WS_NAME: workspaceId,
    };
  }

  override applyTemplate(markup: string): void {
    super.applyTemplate(markup);
    const header = $(this.parentElem);
    bindMenuToggler(header);
    // The drawer is looked up at the click, so this listener may be bound before the side bar is
    // drawn.
    listen(pageOwner, header, 'click', '[data-item-id="vq_sidebar_menu_toggler"]', () =>
      this.menuToggler(),
    );
  }

  protected override showTitle(): void {
    if (this.customJSON.isLandingPageRequired()) vq.updateWorkspaceTitle();
    super.showTitle();
  }

  /** Adds the side bar to the page itself, since the marketplace hides the header on some screens. */
  applySideBarTemplate(markup: string): void {
    const parts = $(markup).appendTo('body');
    // The bar and its overlay are outermost elements of the markup; find would search only inside
    // them.
    const bar = parts.filter('[data-item-id="vq-al__menu-sidebar"]');
    const overlay = parts.filter('[data-item-id="vq-al__menu-sidebar-overlay"]');
    this.sideBar = new Drawer(bar, overlay, isRightToLeft() ? 'right' : 'left');
    listen(pageOwner, bar, 'click', '[data-selection-id]', (event) => {
      event.stopPropagation();
      this.openWorkspace(event.currentTarget.dataset.selectionId);
    });
    markWorkspace(sideBarList, workspaceInAddress());
    showUserPicture(bar);
  }

  menuToggler(): void {
    // Without a drawer this takes the second branch, which marks the workspace but opens nothing.
    if (this.sideBar?.isOpen()) this.sideBar.close();
    else this.openSideBar();
  }

  /** Marks the workspace anew, since the address may have changed since the last time. */
  protected openSideBar(): void {
    markWorkspace(sideBarList, workspaceInAddress());
    this.sideBar?.open();
  }

  private openWorkspace(workspaceId: string): void {
    // Closes the bar outside the callback, so it closes whether or not leave runs the rest. Mark,
    // toggler and address change together inside it.
    this.sideBar?.close();
    leave(() => {
      markWorkspace(sideBarList, workspaceId);
      showMenuToggler(workspaceId);
      vq.HashManager?.setHash({ WORKSPACE_ID: workspaceId });
    });
  }
}
