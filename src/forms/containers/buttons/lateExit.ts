import { holdForAnswer, isBeingSent, onLateAnswer } from '#core/leaving/sentParts';
import type { FormContainer } from '../../contract/container';
import { viewOf } from '../../submission/standingForms';
import { closeContainer, stateOf } from '../openContainers';

/**
 * While a form is being sent, the buttons of its container are disabled. When the answer is late, the negative ones lead
 * out, and do nothing else.
 */
export class LateExit {
  private isOpen = false;

  constructor(
    private readonly container: FormContainer,
    enableNegativeButtons: () => void,
  ) {
    const open = () => {
      if (!isBeingSent(this.view)) return;
      this.isOpen = true;
      enableNegativeButtons();
    };
    container.on('destroy', onLateAnswer(open));
  }

  /** Call this when the answer has come, and all buttons do their work again. */
  end(): void {
    this.isOpen = false;
  }

  /** Runs what a button does, or leaves the container in its place. */
  press(run: () => void): void {
    if (!this.isOpen) run();
    else if (!holdForAnswer(this.view)) closeContainer(this.container);
  }

  private get view(): HTMLElement | null {
    const state = stateOf(this.container);
    return state ? viewOf(state.form) : null;
  }
}
