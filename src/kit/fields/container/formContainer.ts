/*
 * Frames a form with a header above it and a bar of buttons below, and hands the frame to the
 * field binding to be shown. Setup runs in a fixed order: the slot order is settled, the bar is
 * built with one slot for each letter, the buttons are put into their slots, and only then is the
 * frame put together. The enabled state is kept on the container as well as on the buttons, so
 * that a button made later starts out like the rest. The back key takes its own path, which may be
 * held back before anything closes.
 */
import { Component } from '#core/components/component';
import { leaving } from '#core/leaving/leaving';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import { isNegative } from '#forms/containers/buttons/actionButtons';
import {
  isPositiveAtStart,
  slotTypes,
  usualOrder,
  validOrder,
} from '#forms/containers/buttons/buttonOrder';
import { mainButton } from '#forms/containers/buttons/drawnButtons';
import { hasExit, leaveContainer } from '#forms/containers/buttons/exitActions';
import { LateExit } from '#forms/containers/buttons/lateExit';
import { announceCompletion } from '#forms/containers/completion';
import { closeContainer, stateOf } from '#forms/containers/openContainers';
import type * as contract from '#forms/contract/container';
import type { FormManager } from '#forms/manager/formManager';
import { preferences } from '#metadata/preferences/preferences';
import { element } from '../../document/element';
import { endWith } from '../../document/elements/endWith';
import { DocumentLayer } from '../../document/elements/layer';
import { PageIds } from '../../document/elements/pageIds';
import { everyTap, onFirstTap } from '../../document/gestures/repeatedTap';
import { steadyTaps } from '../../document/gestures/steadyTaps';
import { fieldBinding } from '../binding';
import './formContainer.css';

/** Business code may put a filler between its buttons. */
type ActionButton = contract.ContainerButton & { itemId?: string; xtype?: string };

const toolIcons: Record<contract.ContainerTool['id'], string> = {
  help: 'info',
  export: 'pdf',
  email: 'email',
  print: 'print',
  close: 'close',
};

const ownerMark = 'wrapper-owner_';

function createTool(tool: contract.ContainerTool): HTMLElement {
  // Without a scope of its own, the handler runs with the tool itself as `this`.
  const { id, qtip, scope = tool } = tool;
  const className = `vq-icon-button flaticon-${toolIcons[id]}`;
  const button = element('button', { type: 'button', class: className, 'aria-label': qtip });
  button.addEventListener(
    'click',
    onFirstTap(() => tool.handler.call(scope as contract.ContainerTool)),
  );
  return button;
}

/** Shows a form above the page, with a title and tools above it and its buttons below. */
export class FormContainer extends Component implements contract.FormContainer {
  declare itemId: string;
  declare formObj: FormManager;
  declare title: string;
  tools?: contract.ContainerTool[];
  actionBtns?: ActionButton[][];
  declare containerConfig: contract.FormContainerConfig;
  declare formContainerId: string;
  /** The bar with the buttons. */
  declare actionButtonTemplate: DocumentLayer;
  declare private pageIds: PageIds;
  declare private isEnabled: boolean;
  declare private lateExit: LateExit;
  /**
   * One letter for each slot. It decides how the bar is laid out, and at which end the main button
   * goes.
   */
  declare private order: string;

  readonly defaultOrder = usualOrder;
  readonly acceptedChars = slotTypes;

  override initialize(config: contract.FormContainerConfig): void {
    const { itemId, formObj } = this;
    this.containerConfig = config;
    // Keeps what follows the mark: "x_wrapper-owner_F1" gives "F1". The item's id has to contain
    // the mark.
    this.formContainerId = itemId.slice(itemId.indexOf(ownerMark) + ownerMark.length);
    this.pageIds = new PageIds(this);
    this.isEnabled = true;
    // Enables the buttons of the negative slot alone and leaves `isEnabled` as it is, so buttons
    // made afterwards still follow the last call of `enableActionBtns`.
    this.lateExit = new LateExit(this, () =>
      this.setEnabled(true, `[name="${slotTypes.N}"] button`),
    );
    this.order = this.getValidatedOrder(preferences.getActionButtonOrder()?.trim());
    // Has to come before `initFormContainer`, which looks up the slots in this bar to place the
    // buttons.
    this.actionButtonTemplate = this.constructTemplate(this.order);
    this.own(() => formObj.wrapper.destroy());
    this.initFormContainer();
  }

  getValidatedOrder(order = ''): string {
    return validOrder(order);
  }

  constructTemplate(order: string): DocumentLayer {
    const { itemId, pageIds } = this;
    const id = pageIds.of(`${itemId}_bbar`);
    const bar = new DocumentLayer({ eleType: 'div', id, class: 'jqm-formpanel-bbar' });
    for (const letter of order) {
      const type = slotTypes[letter as keyof typeof slotTypes];
      const slot = element('div', {
        id: pageIds.of(`${itemId}_${type}_CONTAINER`),
        class: `${type}-ctCls vq-action-btn-container`,
        name: type,
      });
      // A plain space would collapse, whereas this one gives the slot content that takes up room.
      if (type === 'TABSPACE') slot.append('\u00a0');
      bar.addLayer(slot);
    }
    return bar;
  }

  initFormContainer(): void {
    const { formObj, formContainerId, title, tools = [], actionBtns = [] } = this;
    // Each button is appended to the end of its slot, so the order of this loop is the order on
    // the screen within a slot.
    for (const button of this.inPlace(actionBtns.flat().filter(this.checkXtype))) {
      this.generateBbarBtn(button);
    }
    const frame = element(
      'section',
      { class: 'form-container' },
      element(
        'header',
        { class: 'form-container__head' },
        element('h2', { class: 'formcontainerTitle' }, title),
        element('div', { class: 'form-container__tools' }, ...tools.map(createTool)),
      ),
      element('div', { class: 'form-container__form' }, formObj.getFormView() as HTMLElement),
      this.actionButtonTemplate.getLayer(),
    );
    steadyTaps(frame);
    // `setTitle` takes the first item for the frame, so no other item may be added before it.
    this.addItem(frame);
    endWith(this, frame);
    const pageId = this.pageIds.of(`${formContainerId}${formObj.formId}`);
    // The window gives the focus back, which is lost as soon as the frame has gone.
    this.on(
      'beforedestroy',
      fieldBinding().showContainer(frame, pageId, () => this.leave(frame)),
    );
  }

  /**
   * Serves the back key. It asks before entries are lost, and otherwise does what the cross does, which may have to delete
   * a request. If the cross does nothing, the key still closes the container.
   */
  private leave(frame: Element): void {
    const state = stateOf(this);
    const close = () => closeContainer(this);
    if (!state || leaving.isHeldBack(close, frame, true)) return;
    if (hasExit(state)) leaveContainer(state);
    else close();
  }

  /**
   * Worked out anew at each read. Callers compare the result with their entries by identity, so
   * the entries must not be copied on the way.
   */
  private get main(): ActionButton | undefined {
    return mainButton((this.actionBtns ?? []).flat().filter(this.checkXtype));
  }

  /** Puts the main button at the edge of the bar, where it stays when a step has other buttons. */
  private inPlace(buttons: ActionButton[]): ActionButton[] {
    const { main } = this;
    const others = buttons.filter((button) => button !== main);
    if (!main) return others;
    // With buttons A, B and C, of which B is the main one, the result is B, A, C at the start or
    // A, C, B at the end.
    return isPositiveAtStart(this.order) ? [main, ...others] : [...others, main];
  }

  /**
   * Handed to `filter` as a bare function, so it must not use `this`.
   */
  checkXtype({ xtype }: { xtype?: string }): boolean {
    return xtype !== 'tbfill';
  }

  /**
   * An entry needs a text unless it has both a `buttonId` and an `itemId`, since the element's id
   * and the holder's class are made from these.
   */
  generateBbarBtn(entry: ActionButton): void {
    const { text, buttonId, itemId, scope } = entry;
    const button = element(
      'button',
      {
        type: 'button',
        id: this.pageIds.of(`${this.itemId}_${(buttonId || text).toUpperCase()}`),
        class: entry === this.main ? 'btn-default btn-primary' : 'btn-default',
        disabled: !this.isEnabled,
      },
      text,
    );
    entry.formContainerObj = this;
    button.addEventListener(
      'click',
      everyTap(() => {
        // Not every browser focuses a tapped button. Doing it here lets the input being edited run
        // its blur and change handlers before the button's own handler reads the form.
        button.focus();
        // The handler gets the scope as its argument, unlike a tool's handler, which gets it as
        // `this`.
        this.lateExit.press(() => entry.handler((scope as ActionButton) ?? entry));
      }),
    );
    const name = (itemId || text).toUpperCase();
    const holder = element('div', { class: `${name}-cls vq-actionbtn-subcontainer` }, button);
    const type = isNegative(entry) ? slotTypes.N : slotTypes.P;
    // If the bar has no slot of this type, the button is not shown.
    this.actionButtonTemplate.getLayer().querySelector(`[name="${type}"]`)?.append(holder);
  }

  /** Also counts for buttons that come later. */
  enableActionBtns(isEnabled: boolean): void {
    if (this.hasEnded) return;
    this.isEnabled = isEnabled;
    this.lateExit.end();
    this.setEnabled(isEnabled, 'button');
  }

  private setEnabled(isEnabled: boolean, selector: string): void {
    const bar = this.actionButtonTemplate.getLayer();
    for (const button of bar.querySelectorAll<HTMLButtonElement>(selector)) {
      button.disabled = !isEnabled;
    }
  }

  /**
   * Does nothing until the frame exists. The title is decoded and then set as text, so "A &amp; B"
   * shows as "A & B", and a tag in it appears as written.
   */
  setTitle(title: string): void {
    const [frame] = (this.items ?? []) as HTMLElement[];
    const heading = frame?.querySelector('.formcontainerTitle');
    if (heading) heading.textContent = htmlDecode(title);
  }

  loadDefaultApp(): boolean {
    return announceCompletion();
  }

  close(): void {
    this.destroy();
  }

  /** Business code written for the desktop calls this. */
  attachAdditionalAttributes(): void {}
}

publish('vq.lib.formContainerAppRenderer', FormContainer);
// A binding shows all its forms alike, whether a window or a widget's frame is asked for.
for (const LAYOUT of ['APP', 'WINDOW'] as const) {
  VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT }, FormContainer);
}
