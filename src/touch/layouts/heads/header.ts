/*
 * Draws the page header and prepares what goes with it: the side panel and the positions of header
 * and footer. The constructor does the part that needs no template, so the panel exists before the
 * header itself is drawn. getHeaderDOM then passes the values of getContext to the template, and
 * applyTemplate adds the markup and completes it.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import { getImageSrc } from '#kit/session/loadPicture';
import { userName } from '#kit/session/userName';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { applicationLayout, SidePage } from '#metadata/holders/applicationLayout';
import { preferences } from '#metadata/preferences/preferences';
import type { EdgeConfig } from '#workspace/contract/viewport';
import { setImageSrc } from '../../session/userPicture/setImageSrc';
import '../masters/menuMaster';
import './controls';
import './edges.css';
import './header.css';
import './panelPage';
import { showWorkspaceName } from './workspaceName';

const APPLICATION_FW = 'JQM';

function setPosition(anchor: string, role: string, position?: string): void {
  // Without a position the element keeps its attributes as they are. Otherwise "absolute" stays,
  // and a value such as "top" becomes "fixed".
  if (!position) return;
  $(anchor).attr({
    'data-role': role,
    'data-position': position === 'absolute' ? 'absolute' : 'fixed',
    'data-tap-toggle': 'false',
  });
}

/** The header of all application layouts but "TAB", which has more to show. */
export class TouchHeader {
  readonly customJSON: typeof applicationLayout;
  readonly headerData: object;
  readonly parentElem: string;
  readonly panelPageConfig?: SidePage;
  /** The element for the side panel's menu, if the layout has one. */
  panelElem?: HTMLElement | null;

  constructor({ config, md = {}, parentElem }: EdgeConfig) {
    this.customJSON = config;
    this.headerData = md;
    this.parentElem = parentElem;
    this.panelPageConfig = config.getpanelPageConfig();
    // The header's name becomes a class of the content area too, so styles can fit the content to
    // the header above it. Without a name no class is added.
    $(parentElem)
      .add('#CONTENT_DIV')
      .addClass(config.getHeaderComponentName() ?? '');
    // createPanel reads panelPageConfig, so that member has to be set before this call.
    if (config.isPanelPageRequired()) this.createPanel();
    this.setHeaderPosition();
    this.setFooterPosition();
  }

  setHeaderPosition(): void {
    setPosition('#HEADER_DIV', 'header', this.customJSON.getHeaderPosition());
  }

  setFooterPosition(): void {
    setPosition('#FOOTER_DIV', 'footer', this.customJSON.getFooterPosition());
  }

  /** Makes the side panel, and fills it with the menu that the layout names. */
  createPanel(): void {
    const { panelPageConfig = {} } = this;
    const panel = VLCR.createInstance({ COMPONENT: 'PANEL', APPLICATION_FW }, panelPageConfig);
    // The panel has to be drawn before the next line looks for the menu's element. If it isn't
    // found, the method ends without making a menu.
    panel?.getLandingDOM?.();
    this.panelElem = elementWithId('panelPageMenu');
    // The cast only satisfies the registry's types. The name comes from the layout's configuration
    // and may be another one.
    const COMPONENT = panelPageConfig.component as 'MENUMASTER' | undefined;
    if (!COMPONENT || !this.panelElem) return;
    const menu = VLCR.createInstance({ COMPONENT, APPLICATION_FW }, { parentElem: this.panelElem });
    menu?.getLandingDOM?.();
  }

  getHeaderDOM(): void {
    // The values are collected at this call, not in the constructor, so texts and the login time
    // are those of the moment of drawing.
    drawTemplate('touchHeader.vqtpl', this.getContext(), (markup) => this.applyTemplate(markup));
  }

  applyTemplate(markup: string): void {
    $(this.parentElem).append(markup);
    // The name and the picture go into elements of the markup, so both must wait until it has been
    // appended.
    showWorkspaceName();
    getImageSrc(setImageSrc);
  }

  /**
   * Protected, so that a subclass can give its template other or further values.
   */
  protected getContext(): object {
    const { customJSON } = this;
    return {
      HEADER_REQ: customJSON.isHeaderEnabled(),
      CSS_CLASS: customJSON.getHeaderCls(),
      HAS_PANEL: customJSON.isPanelPageRequired(),
      HAS_LANDING_PAGE: customJSON.isLandingPageRequired(),
      USR_INFO: userName(),
      USR_LOGIN: preferences.getLastLoginDateTime(),
      LAST_LOGIN_TEXT: frameworkText('LBL_LAST_LOGIN'),
      HEADER_HOME: frameworkText('LBL_MASTER_LABEL', 'Home'),
      HEADER_MENU: frameworkText('LBL_WS_MENU', 'Menu'),
      HEADER_PREF: frameworkText('LBL_PREF'),
      HEADER_LOGOUT: frameworkText('LBL_LOGOUT'),
      PIC_TOOL_TIP: frameworkText('LBL_CHANGE_PROF_PIC'),
      VARNEL_TECHNOLOGY: frameworkText('VARNEL_TECHNOLOGY'),
    };
  }
}
