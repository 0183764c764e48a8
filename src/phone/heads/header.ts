/*
 * Draws a layout's header from a template and answers clicks on its logo. The constructor keeps
 * the configuration and spaces the content; getHeaderDOM then hands the template and its context
 * to drawTemplate, whose markup goes to applyTemplate. That step appends it, binds the logo and
 * shows the title. A logo click passes through leave and goHome, and goes on to showHome only if
 * the workspace container agrees. Layouts name their templates through layout and override single
 * steps.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { hasLandingPage } from '#kit/layouts/landingPage';
import { workspaceListInUse } from '#kit/layouts/workspaceLists';
import { leave } from '#kit/leaving/leave';
import { userName } from '#kit/session/userName';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import type { ApplicationContainer } from '#workspace/contract/containers';
import type { EdgeConfig } from '#workspace/contract/viewport';
import { markWorkspace, showCurrentWorkspace } from './currentWorkspace';
import { showUserPicture } from './userControls';
import './header.css';
import './sideBar.css';

/** The base class of the headers of all application layouts. */
export abstract class Header {
  readonly customJSON: typeof applicationLayout;
  readonly headerData: object;
  readonly parentElem: string;
  readonly workspaceContainerElem = partWithId('CONTENT_DIV');

  constructor({ config, md = {}, parentElem }: EdgeConfig) {
    this.customJSON = config;
    this.headerData = md;
    this.parentElem = parentElem;
    // The getter runs before the fields of a subclass are set, so an override of spacing must not
    // read them.
    this.workspaceContainerElem.addClass(this.spacing);
  }

  /** The part of the templates' names that tells the layouts apart. */
  protected abstract get layout(): string;

  /**
   * For the layout "menu" this gives "al-menu-header.vqtpl".
   */
  protected get headerFile(): string {
    return `al-${this.layout}-header.vqtpl`;
  }

  protected get templateFolder(): string | undefined {
    return undefined;
  }

  /** The style class that keeps the content clear of this header. */
  protected get spacing(): string {
    return 'vq-paddingtop-md';
  }

  getHeaderDOM(): void {
    this.drawHeader((markup) => this.applyTemplate(markup));
  }

  protected drawHeader(show: (markup: string) => void): void {
    drawTemplate(this.headerFile, this.getContext(), show, this.templateFolder);
  }

  applyTemplate(markup: string): void {
    // The markup goes in first, because showUserPicture searches the header for the picture
    // control.
    const header = $(this.parentElem).append(markup);
    listen(pageOwner, header, 'click', '[data-item-id="vq_logo"]', ({ currentTarget }) =>
      leave(() => this.goHome(currentTarget)),
    );
    showUserPicture(header);
    this.showTitle();
  }

  protected getContext(): object {
    return {
      HEADER_REQ: this.customJSON.isHeaderEnabled(),
      CSS_CLASS: this.customJSON.getHeaderCls(),
      ...this.getUserContext(),
      VARNEL_TECHNOLOGY: frameworkText('VARNEL_TECHNOLOGY'),
    };
  }

  /** Returns what headers and side bars show of the user. */
  protected getUserContext(): object {
    return {
      USR_INFO: userName(),
      USR_LOGIN: preferences.getLastLoginDateTime(),
      LAST_LOGIN_TEXT: frameworkText('LBL_LAST_LOGIN'),
      PIC_TOOL_TIP: frameworkText('LBL_CHANGE_PROF_PIC'),
      HEADER_PREF: frameworkText('LBL_PREF'),
      HEADER_LOGOUT: frameworkText('LBL_LOGOUT'),
    };
  }

  protected showTitle(): void {
    showCurrentWorkspace();
  }

  protected goHome(_logo: Element): void {
    // The base class ignores the logo element; it is passed on for overrides.
    if (this.askContainer(this)) this.showHome();
  }

  /**
   * Only a logoHandler that returns exactly true counts as consent. Without a manager, a container
   * or a handler the answer is false, and the logo changes nothing.
   */
  protected askContainer(source: unknown): boolean {
    const container = workspaceMetadata.getWorkspaceManager()?.getContainer?.();
    return (container as ApplicationContainer | undefined)?.logoHandler?.(source) === true;
  }

  protected showHome(): void {
    // Marking and hiding the dock are independent: a layout without a list in use may still have a
    // landing page.
    const list = workspaceListInUse();
    if (list) markWorkspace(list, this.getHomeWorkspaceId());
    // A landing page has no closed widgets. Workspaces need the dock.
    if (hasLandingPage()) workspaceMetadata.getAppDock()?.hideAppDock?.();
  }

  /** Returns undefined if the logo leads to a landing page. */
  protected getHomeWorkspaceId(): string | undefined {
    // Without a landing page, ORDERS_WS followed by CLAIMS_WS gives ORDERS_WS. An empty list gives
    // undefined, too.
    return hasLandingPage() ? undefined : workspaceMetadata.getWorkspaces()[0]?.WORKSPACE_ID;
  }
}
