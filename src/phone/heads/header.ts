import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { workspaceListInUse } from '#kit/layouts/workspaceLists';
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

/** This is the base class of the headers of all application layouts. */
export abstract class Header {
  readonly customJSON: typeof applicationLayout;
  readonly headerData: object;
  readonly parentElem: string;
  readonly workspaceContainerElem = $('#CONTENT_DIV');

  constructor({ config, md = {}, parentElem }: EdgeConfig) {
    this.customJSON = config;
    this.headerData = md;
    this.parentElem = parentElem;
    this.workspaceContainerElem.addClass(this.spacing);
  }

  /** The names of the layout's templates hold this name. */
  protected abstract get layout(): string;

  protected get templateFolder(): string | undefined {
    return undefined;
  }

  /** Marks the content that stands below this head. */
  protected get spacing(): string {
    return 'vq-paddingtop-md';
  }

  getHeaderDOM(): void {
    this.drawHead((markup) => this.applyTemplate(markup));
  }

  protected drawHead(place: (markup: string) => void): void {
    const file = `al-${this.layout}-header.vqtpl`;
    drawTemplate(file, this.getContext(), place, this.templateFolder);
  }

  applyTemplate(markup: string): void {
    const head = $(this.parentElem).append(markup);
    head.on('click', '[data-item-id="vq_logo"]', ({ currentTarget }) => this.goHome(currentTarget));
    showUserPicture(head);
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
      USR_INFO: preferences.getLoggedInUserName(),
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
    if (this.askContainer(this)) this.showHome();
  }

  protected askContainer(source: unknown): boolean {
    const container = workspaceMetadata.getWorkspaceManager()?.getContainer?.();
    return (container as ApplicationContainer | undefined)?.logoHandler?.(source) === true;
  }

  protected showHome(): void {
    const list = workspaceListInUse();
    if (list) markWorkspace(list, this.getHomeWorkspaceId());
    // Only a landing page has no closed widgets. In a workspace the dock would be missed.
    if (this.customJSON.isLandingPageRequired()) workspaceMetadata.getAppDock()?.hideAppDock?.();
  }

  /** A landing page stands for no workspace. */
  protected getHomeWorkspaceId(): string | undefined {
    const isLandingPage = this.customJSON.isLandingPageRequired();
    return isLandingPage ? undefined : workspaceMetadata.getWorkspaces()[0]?.WORKSPACE_ID;
  }
}
