import { Component } from '#core/components/component';
import { focusQuietly } from '#core/events/quietFocus';
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { ownElement } from '#kit/document/elements/ownElement';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import { nameByHeading } from '#kit/document/workspaces/nameByHeading';
import type { WindowContent } from '#workspace/contract/window';
import { closePopup, isWindowOpen, openPopup } from '../../page/popup/popup';
import { enterAddress, leaveAddress } from '../../routing/router';
import { fillBox } from '../content';
import { pageElement } from '../pageElement';
import './page.css';

interface PageSettings {
  pageId?: string;
  /** A text is markup, and gets cleaned. */
  message?: WindowContent;
  scope?: unknown;
}

declare global {
  interface VqComponents {
    fullPage: Registration<{ COMP_TYPE: 'APP'; VIEW_TYPE: 'PAGE' }, PageSettings, FullPage>;
  }
}

const owners = new Map<Element, FullPage>();

/** Covers the workspace, or the page on screen, until it closes. */
export class FullPage extends Component {
  declare pageId: string;
  message?: WindowContent;
  declare private element: HTMLElement;
  /** The elements that are hidden while the page shows. */
  declare private hidden: JQuery;
  /** How far the user had scrolled before. */
  declare private scrolled: number;
  declare private opener: Element | null;

  constructor(config: PageSettings = {}) {
    super({ scope: null, ...config });
  }

  override initialize(): void {
    this.pageId ||= 'pageContainer';
    this.hidden = $();
    this.scrolled = scrollY;
    this.opener = document.activeElement;
    const id = `${this.pageId}_WORKSPACE_CONTAINER`;
    const earlier = elementWithId(id);
    this.element = earlier ?? element('div');
    this.takeOver();
    this.element.id = id;
    const content = element('div', { class: 'full-page', 'data-role': 'content', role: 'region' });
    content.tabIndex = -1;
    $(this.element)
      .empty()
      .append(fillBox($(content), this.message));
    nameByHeading(content, content);
    if (!earlier) (elementWithId('applicationContainer') ?? pageElement()).append(this.element);
    ownElement(this, this.element);
    this.own(() => this.leave());
    enterAddress({ id, close: () => this.close() });
  }

  show(): void {
    dropSecondTap();
    const others = $('[id$="_WORKSPACE_CONTAINER"]:visible').not(this.element);
    this.hidden = this.hidden.add(others.hide());
    $(this.element).show();
    if (isWindowOpen()) this.coverWindows();
    this.element.querySelector<HTMLElement>('.full-page')?.focus({ preventScroll: true });
    scrollTo({ top: 0 });
  }

  /** The address names the page by this while it is open. */
  get addressId(): string {
    return this.element.id;
  }

  close(): void {
    this.destroy();
  }

  /** A page in its usual place would open behind the windows, and the user would not see it. */
  private coverWindows(): void {
    pageElement().append(this.element);
    openPopup(this.element, {
      position: 'page',
      isDismissible: false,
      isWindow: true,
      transition: 'none',
    });
    nameByHeading(this.element, this.element);
  }

  /** A later page with the same id uses the same element, and restores what the earlier one has hidden. */
  private takeOver(): void {
    const earlier = owners.get(this.element);
    owners.set(this.element, this);
    if (!earlier) return;
    this.replace(earlier);
    earlier.destroy();
  }

  private replace({ hidden, scrolled, opener }: FullPage): void {
    Object.assign(this, { hidden, scrolled, opener });
  }

  private leave(): void {
    const { element, hidden, scrolled, opener } = this;
    if (owners.get(element) !== this) return;
    owners.delete(element);
    dropSecondTap();
    const cover = [...owners.values()].find((page) => page.hidden.is(element));
    if (cover) cover.replace(this);
    else {
      // While a form is being sent, its button is locked, and nothing has the focus.
      const { activeElement: focused, body } = document;
      const hasFocus = focused === body || element.contains(focused);
      hidden.show();
      if (hasFocus && opener) focusQuietly(opener as HTMLElement);
    }
    closePopup(element);
    $(element).remove();
    if (!cover) scrollTo({ top: scrolled });
    leaveAddress(element.id);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'PAGE' }, FullPage);
publish('vq.lib.wuxPage', FullPage);
publish('vq.Page', FullPage);
