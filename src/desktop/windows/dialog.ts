import { describeDialog } from '#core/dialogs/describeDialog';
import type { Listener } from '#core/events/observable';
import type { DialogConfig } from '#core/needs';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { holdsFields } from '#kit/document/forms/holdsFields';
import {
  type ButtonSettings,
  type DialogButton,
  dialogButtons,
  windowButtons,
} from '#kit/windows/dialogButtons';
import { pressOnlyButton } from '#kit/windows/pressOnlyButton';
import type { DialogWindowConfig } from '#workspace/contract/dialog';
import { BaseWindow, type BaseWindowSettings } from './baseWindow';
import { buttonBar } from './buttonBar';
import { contentOf } from './contentOf';
import { openElementPage } from './elementPage';
import type { ToolName } from './titleBarTools';

interface MessageSettings extends Omit<ButtonSettings, 'bbar' | 'buttons'> {
  dialogType?: string;
  message?: unknown;
  /** Runs when the button of the style "CLOSE" is pressed. Older callers use the second name. */
  closebuttonHandler?: Listener;
  close_Handler?: Listener;
  closeIconRequired?: boolean;
  printReqd?: boolean;
  helpReqd?: boolean;
  heightoverride?: number;
  /** With true, the buttons get the inline style. */
  buttonStyleOverride?: boolean;
  buttonStyle?: string;
}

type DialogSettings = MessageSettings & Omit<BaseWindowSettings, keyof DialogWindowConfig>;

/** A message without a width of its own gets lines of a readable length. */
const usualWidths = { minWidth: 320, maxWidth: 420 };

/** The id of the element from which the print page reads the message. */
const printedId = 'printConfirmMsg';

/** Dialogs of these types have no close tool, since the user has to choose a button. */
const typesWithoutIcon = ['CONFIRMATION', 'ERROR', 'WARNING'];

/** Shows a message or a question over the page. It stays until a handler closes it. */
export class Dialog extends BaseWindow {
  dialogType?: string;
  dialogStyle?: string;

  constructor(settings?: DialogSettings | DialogConfig | DialogWindowConfig) {
    super(settings as BaseWindowSettings);
  }

  override initComponent(): void {
    const { dialogType = '', heightoverride, message }: MessageSettings = this;
    const { items = message }: { items?: unknown } = this;
    this.content = contentOf(items);
    if (!this.width) Object.assign(this, usualWidths);
    if (heightoverride) this.height = heightoverride;
    this.bundleKey ||= VRB.getFWBundleKey();
    this.resizable = false;
    this.toolButtons = this.toolNames();
    Object.assign(this, this.createButtons(), { bbar: undefined });
    this.addClass(`vq-message vq-message-${dialogType.toLowerCase()}`);
    super.initComponent();
  }

  override afterRender(): void {
    super.afterRender();
    if (this.toolButtons?.includes('pprint')) this.body.id = printedId;
  }

  isOpen(): boolean {
    return this.isVisible();
  }

  /** Does nothing, since a dialog keeps its first size. */
  override setSize(): void {}

  /** Opens the page that prints the message. */
  override pprintHandler(): void {
    openElementPage({
      page: 'ConfirmationMsgPrintWindow.jsp',
      elementId: printedId,
      windowName: 'print',
      bounds: 'top=60,left=120,width=700',
    });
  }

  protected override writeContent(): void {
    super.writeContent();
    if (this.content) describeDialog(this.element, this.body);
  }

  protected override escape(): void {
    if (this.closable) super.escape();
    else if (!holdsFields(this.body)) pressOnlyButton((this.buttonBar ?? this.bottomBar)?.element);
  }

  private toolNames(): ToolName[] {
    const { dialogType = '', closeIconRequired, printReqd, helpReqd }: MessageSettings = this;
    const isClosable = closeIconRequired && !typesWithoutIcon.includes(dialogType);
    return [
      ...(this.toolButtons ?? []),
      ...(printReqd ? (['pprint'] as const) : []),
      ...(helpReqd ? (['help'] as const) : []),
      ...(isClosable ? (['close'] as const) : []),
    ];
  }

  private createButtons(): object {
    const { close_Handler, closebuttonHandler: handler = close_Handler }: MessageSettings = this;
    const { buttonStyleOverride, buttonStyle }: MessageSettings = this;
    const style = buttonStyleOverride ? buttonStyle : undefined;
    const dialog = this as unknown as Parameters<typeof dialogButtons>[0];
    const bar = (buttons: DialogButton[]) =>
      buttonBar(buttons.map((button) => ({ ...button, style })));
    if (this.dialogStyle !== 'CLOSE') return bar(dialogButtons(dialog));
    dialog.buttons = [{ text: frameworkText('LBL_CLOSE', 'Close'), handler }];
    return bar(windowButtons(dialog as Parameters<typeof windowButtons>[0]));
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' }, Dialog);
vq.Dialog = Dialog;
vq.lib.dialogBoxConfig = Dialog;
