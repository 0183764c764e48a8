import { frameworkText } from '#core/texts/frameworkText';

const period = 1000;
const patience = 10_000;
const question = () =>
  frameworkText('MSG_GO_ON_WAITING', 'Still Do u want to continue to get  previous state?');

/** Checks a condition once a second until it holds. Meanwhile it asks the user to be patient. */
export class Wait {
  private timer?: ReturnType<typeof setTimeout>;
  private waited = 0;
  private isOver = false;
  /** Tells whether the user has gone on, and waits no more. */
  isLeft = (): boolean => false;

  constructor(private readonly giveUp: () => void) {}

  /** Replaces the condition that it has waited for so far. */
  until(isThere: () => unknown, goOn: () => void): void {
    clearTimeout(this.timer);
    if (this.isOver) return;
    if (isThere()) {
      goOn();
      return;
    }
    this.waited += period;
    this.timer = setTimeout(() => {
      if (this.isLeft()) return;
      if (this.hasPatience()) this.until(isThere, goOn);
      else this.giveUp();
    }, period);
  }

  end(): void {
    this.isOver = true;
    clearTimeout(this.timer);
  }

  private hasPatience(): boolean {
    if (this.waited <= patience) return true;
    this.waited = 0;
    return confirm(question());
  }
}
