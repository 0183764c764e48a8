/*
 * Provides the back, next and submit buttons of a wizard, in a single bar that moves from page to
 * page. Taps only call the actions of the owner, which changes the step and then calls showAt to
 * move the bar and choose its buttons. The same settings also decide which other steps can be
 * reached from their heads.
 */
import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { buttonsAt, reachableSteps, type WizardWay } from '../../layouts/wizardSteps';

/** The buttons call these. */
interface WizardActions {
  step(by: 1 | -1): void;
  submit(): void;
}

const button = (style: string, text: string) =>
  element('button', { type: 'button', class: style }, text);

/** Leads the user through tabs as steps. */
export class WizardButtons {
  private readonly back = button('btn-default', frameworkText('LBL_BACK', 'Back'));
  private readonly next = button('btn-primary', frameworkText('LBL_NEXT', 'Next'));
  private readonly submit = button('btn-primary', frameworkText('LBL_SUBMIT', 'Submit'));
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
    // Settings arrive untyped, so the flags are turned into booleans once, here.
    this.way = {
      isClickEnabled: stringToBoolean(settings.isClickEnabled),
      backNav: stringToBoolean(settings.backNav),
      forwardNav: stringToBoolean(settings.forwardNav),
      enableSubmitAt: settings.enableSubmitAt as string | undefined,
    };
    const bind = (control: HTMLElement, run: () => void) =>
      listen(owner, control, 'click', () => run());
    bind(this.back, () => actions.step(-1));
    bind(this.next, () => actions.step(1));
    bind(this.submit, () => actions.submit());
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
    // A missing submit value hides the button as well, just as the defaults above do for the other
    // two.
    this.submit.hidden = !submit;
    // A button that is moved would lose the focus.
    if (this.bar.parentElement !== page) page.append(this.bar);
  }

  takeOff(): void {
    // The bar is only detached. It keeps its listeners, and the next showAt puts it back.
    this.bar.remove();
  }

  /** Returns whether a tap on the head of another step leads there. */
  isReachable(step: number, current: number): boolean {
    // A direction that reachableSteps leaves out counts as free. From step 2, step 1 gets the
    // answer for before and step 3 the one for after. The current step would get the latter too,
    // so TabPanel settles that case before it asks.
    const { before = true, after = true } = reachableSteps(this.way);
    return step < current ? before : after;
  }
}
