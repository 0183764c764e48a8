import { raiseErrorWin } from '#core/dialogs/errorWindow';
import { vq } from '#core/root';
import { noteWindow } from '#kit/document/workspaces/windowAround';
import { type DialogButton, windowButtons } from '#kit/windows/dialogButtons';
import type { WindowConfiguration } from '#workspace/contract/window';
import { DialogBox } from './dialogBox';

/** Shows a form, or any other content of its caller, with the caller's own buttons. */
export class FormWindow extends DialogBox {
  override initialize(): void {
    super.initialize();
    Object.assign(this, { dialogType: 'WINDOW', windowCont: true });
  }

  protected override getWindowSettings(): WindowConfiguration {
    return { ...super.getWindowSettings(), cssClass: 'vq-form-window', keepsEntries: true };
  }

  protected override getButtons(): DialogButton[] {
    return windowButtons(this);
  }

  override show(callback?: () => void): void {
    super.show(() => {
      const [element] = this.modalObj?.getElement() ?? [];
      if (element) noteWindow(element, () => this.close());
      raiseErrorWin();
      callback?.call(this);
    });
  }

  leaveBy(step: () => void, isOwnStep: boolean): void {
    this.modalObj?.leave(isOwnStep, step);
  }
}

vq.Window = FormWindow;
