/*
 * Shows a widget's root element in a full-screen modal window, and folds or unfolds the parts
 * below its header. The window made by maximize() is kept, so that restore() can close it and
 * `room` can tell whether the frame stands in it. Folding goes through the shared helpers with the
 * same set of parts each time, while toggle() also reports the result as a widget event.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { VWEC } from '#core/registries/widgetEvents';
import { frameParts } from '#kit/widgets/frame/frameParts';
import type { ModalWindow } from '#workspace/contract/window';
import { collapseFrame, expandFrame, isCollapsed } from './collapsing';
import type { Portlet } from './portlet';

type Frame = Pick<
  Portlet,
  'appDiv' | 'renderer' | 'viewConf' | 'findOwn' | 'collapsePortletContent'
>;

/** Collapses a widget to its header, expands it again, or shows it on the whole screen. */
export class PortletSize {
  /**
   * Keeps its value after restore(), so a window here does not prove that the widget is maximized.
   * That is why `room` also checks the parent element.
   */
  private maximized?: ModalWindow | null;

  constructor(private readonly frame: Frame) {}

  maximize(): void {
    const { frame } = this;
    if (!frame.appDiv) return;
    // Without this, a collapsed widget would fill the screen with its header alone.
    this.expandIfCollapsed();
    const config = {
      modalContent: frame.appDiv,
      modalClass: 'vq-modal__max',
      fullScreenInd: true,
      viewScope: frame,
    };
    this.maximized = VLCR.createInstance({ COMP_TYPE: 'MODAL_WINDOW' }, config);
    frame.renderer?.maximizeOpen?.();
  }

  /** Returns the element of the window that holds the maximized frame. */
  get room(): HTMLElement | undefined {
    const parent = this.frame.appDiv?.parentElement;
    return this.maximized && parent?.matches('[data-content-id]') ? parent : undefined;
  }

  /** Moves a maximized widget back to where it was. */
  restore(): void {
    this.maximized?.hideModal();
  }

  toggle(tool: HTMLElement, isExpanding: boolean): void {
    const { frame } = this;
    // Decided once, before anything folds, so that the action and the event agree. A collapsed
    // widget opens and raises EXPAND even when isExpanding is false; an open one then folds and
    // raises COLLAPSED.
    const isOpening = isExpanding || isCollapsed(tool);
    if (isOpening) frame.collapsePortletContent(tool);
    else collapseFrame(tool, this.foldingParts);
    frame.viewConf.raiseEvent(isOpening ? VWEC.EXPAND : VWEC.COLLAPSED, frame);
  }

  /**
   * Unlike toggle(), this raises no event itself.
   */
  expand(tool: HTMLElement): void {
    expandFrame(tool, this.foldingParts);
  }

  private expandIfCollapsed(): void {
    const tool = this.frame.findOwn(frameParts.collapseTool)[0];
    if (tool && isCollapsed(tool)) this.frame.collapsePortletContent(tool);
  }

  private get foldingParts(): JQuery {
    const { details, body, footer } = frameParts;
    return this.frame.findOwn([details, body, footer].join());
  }
}
