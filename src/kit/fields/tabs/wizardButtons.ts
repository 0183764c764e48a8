import type { Owner } from '#core/components/lifetime';
import { isSecondTap } from '#core/events/secondTap';
import { stringToBoolean } from '#core/values/flags';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { buttonsAt, reachableSteps, type WizardWay } from '../../layouts/wizardSteps';

/** The buttons call these. */
interface WizardActions {
  step(by: 1 | -1): void;
  submit(): void;
}

/** Leads the user through tabs as steps. */
export class WizardButtons {
  private readonly back = element('button', { type: 'button', class: 'btn-default' }, 'Back');
  private readonly next = element('button', { type: 'button', class: 'btn-primary' }, 'Next');
  private readonly submit = element('button', { type: 'button', class: 'btn-primary' }, 'Submit');
  private readonly bar = element(
    'div',
    { class: 'vq-tabs__steps' },
    this.back,
    this.next,
    this.submit,
  );
  private readonly way: WizardWay;

  constructor(
    owner: Owner,
    settings: { [Setting in keyof WizardWay]?: unknown },
    actions: WizardActions,
  ) {
    this.way = {
      isClickEnabled: stringToBoolean(settings.isClickEnabled),
      backNav: stringToBoolean(settings.backNav),
      forwardNav: stringToBoolean(settings.forwardNav),
      enableSubmitAt: settings.enableSubmitAt as string | undefined,
    };
    listen(owner, this.back, 'click', () => actions.step(-1));
    listen(owner, this.next, 'click', () => actions.step(1));
    listen(owner, this.submit, 'click', (event) => {
      // The last step has it where the one before had "Next", and a hasty user has not seen that step yet.
      if (!isSecondTap(event)) actions.submit();
    });
  }

  /** Puts the buttons that this step has below its fields. */
  showAt(page: Element, step: number, count: number): void {
    const {
      next = false,
      previous = false,
      submit,
    } = buttonsAt(step, count, this.way.enableSubmitAt);
    this.back.hidden = !previous;
    this.next.hidden = !next;
    this.submit.hidden = !submit;
    // A button that is moved would lose the focus.
    if (this.bar.parentElement !== page) page.append(this.bar);
  }

  takeOff(): void {
    this.bar.remove();
  }

  /** Returns whether a tap on the head of another step leads there. */
  isReachable(step: number, current: number): boolean {
    const { before = true, after = true } = reachableSteps(this.way);
    return step < current ? before : after;
  }
}
