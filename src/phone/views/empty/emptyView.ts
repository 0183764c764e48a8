/*
 * Draws an empty container with a waiting text and lets application code replace that text. On
 * start the view takes its id and text from the metadata, draws the container, calls the handler
 * registered under the id and then announces itself. What the handler returns is kept, so that a
 * later refresh can call its reloadData.
 */
import { runSafely } from '#core/log/runSafely';
import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { publish } from '#core/registries/publish';
import { isFunction } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import '#kit/templateHelpers/helpers';
import { emptySettings } from '#kit/views/emptySettings';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { askAboutContent } from '../askAboutContent';
import { WidgetView } from '../widgetView';

/** The handlers that application code returns for the view. */
interface CustomHandlers {
  reloadData?(this: EmptyView): void;
}

/** A view that application code fills. It registers a handler under the view's id. */
export class EmptyView extends WidgetView {
  declare parentElement: HTMLElement;
  viewId?: string;
  containerId?: string;
  declare defaultMsg: string;
  customHandlers?: CustomHandlers;

  protected override start(): void {
    this.parentElement = this.elem;
    const { viewId, waitingText } = emptySettings(this.viewMd);
    this.viewId = viewId;
    this.defaultMsg = waitingText;
    askAboutContent(this);
    this.createEmptyViewContainer();
  }

  /**
   * The id has a resolution of one second: 1700000000999 milliseconds give EMPTY_VIEW1700000000.
   * Views made within the same second share it. It is kept until a new one is asked for, and a new
   * one matches no element until the container is drawn again.
   */
  getContainerId(isNew?: boolean): string {
    if (!this.containerId || isNew) {
      this.containerId = `EMPTY_VIEW${Math.floor(Date.now() / 1000)}`;
    }
    return this.containerId;
  }

  createEmptyViewContainer(): void {
    const context = { containerId: this.getContainerId(), content: this.defaultMsg };
    this.draw('emptyview.vqtpl', context, (markup) => this.applyTemplate(markup));
  }

  applyTemplate(markup: string): void {
    if (this.elem) {
      $(this.elem).append(markup);
      // The container must be in the page before this call, since the handler usually fills it
      // through appendUserContent. The announcement follows, so its listeners find the content in
      // place.
      runSafely(() => this.getUserContent());
    }
    announceDrawing(this);
  }

  getUserContent(): void {
    const given = { OWNER: this, CONTAINER_ID: this.containerId };
    // Stored only once the handler has returned, so a refresh from inside the first call finds
    // nothing to reload.
    this.customHandlers = VGH.executeHandler(this.viewId ?? '', given, this) as CustomHandlers;
  }

  /** Accepts what jQuery does: markup or elements. */
  appendUserContent(content: string | Element | JQuery): void {
    // Searches only inside this view, because another view may have the same container id. Earlier
    // content is removed, the waiting text included.
    $(this.elem).find(`[id="${this.containerId}"]`).empty().append(content);
  }

  refresh(): void {
    const reload = this.customHandlers?.reloadData;
    if (isFunction(reload)) reload.call(this);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'EMPTY' }, EmptyView);
publish('vq.view.emptyPanel', EmptyView);
