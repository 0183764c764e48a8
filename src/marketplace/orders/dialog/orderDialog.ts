import { isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { guardTaps } from '../../common/screens/tapGuard';
import { openContent, type TemplateWindow } from '../../common/screens/templateWindow';
import { ownText } from '../../common/values/ownText';

type ControlAction = (control: HTMLElement) => Promise<unknown>;

interface Settings {
  title: string;
  /** The drawn template. A script of the server may pass it as a text. */
  template: HTMLElement | string;
  /** The last part of the footer button's `data-item-id`. Without it the window can only be closed. */
  footerId?: string;
}

/** An open window about one order, which all its handlers share. */
export class OrderDialog {
  /** The whole window. A message above it may have controls with the same names. */
  readonly frame: JQuery;
  /** The button at the foot, if the window has one. */
  readonly footer: JQuery;
  /** Resolves when the window has closed, for whatever reason. */
  readonly closed: Promise<void>;

  private constructor(
    { footerId }: Settings,
    private readonly opened: TemplateWindow,
  ) {
    const content = $(opened.content);
    this.frame = content.closest('[data-modal-id]');
    this.footer = this.frame.find(`[data-item-id="dialogWindow${footerId}"]`);
    this.closed = new Promise((resolve) => void content.one('destroyed', () => resolve()));
  }

  /** Opens the window, and closes an earlier one. */
  static async open(settings: Settings): Promise<OrderDialog> {
    const { title, template, footerId } = settings;
    // Without a handler, the button would close the window.
    const footer = { text: footerId, title: 'Approval comments', handler() {} };
    const content = isString(template) ? ($('<div>').html(template)[0] as HTMLElement) : template;
    const opened = await openContent(content, {
      dialogType: 'WINDOW',
      dialogStyle: 'CANCEL',
      title: ownText(title),
      bbar: footerId ? [footer] : [],
    });
    return new OrderDialog(settings, opened);
  }

  /** The phone's back key closes the window even while a step is running. */
  get isOpen(): boolean {
    return this.frame[0]?.isConnected === true;
  }

  close(): void {
    if (this.isOpen) this.opened.window.close();
  }

  /** Runs the step at a tap on one of the controls. */
  onTap(controls: string | JQuery, step: ControlAction): void {
    const run = ({ currentTarget }: JQuery.TriggeredEvent) =>
      this.run(() => step(currentTarget as HTMLElement));
    if (typeof controls === 'string') listen(pageOwner, this.frame, 'click', controls, run);
    else listen(pageOwner, controls, 'click', run);
  }

  /** The buttons, choices and texts of the window are locked until the step has ended. A code keeps the focus. */
  run(step: () => Promise<unknown>): void {
    void guardTaps(this.frame.find('button, select, textarea'), step);
  }

  /** The label is the key of a text, or the text itself. */
  setFooter(label: string, isUsable: boolean): void {
    this.footer.text(ownText(label)).prop('disabled', !isUsable);
  }
}
