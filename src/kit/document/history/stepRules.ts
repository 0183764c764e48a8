import type { Entry } from './historyEntries';

/** A step within the page that the user takes in the browser's history, or that a script takes for them. */
export interface HistoryStep {
  from: string;
  /** The step starts at an entry that shows the same screen as the one before. */
  isFromSpare: boolean;
  to: string;
  /** By how many entries the step leads back. It is negative for steps forward. */
  stepsBack: number;
  /** Takes the step after all. */
  goOn(): void;
}

/** What the rules ask the page, and have the browser do. */
interface StepActions {
  /** Returns whether the user has to stay where they were before the step. */
  mustStay(step: HistoryStep): boolean;
  /** Goes by so many entries. The browser reports later that it has arrived. */
  go(steps: number): void;
  /** The browser is back at the entry where the user has to stay. */
  tellReturn(): void;
}

/** The browser goes to an entry without the app, and the screen stays as it is. */
interface Detour {
  number: number;
  /** Runs when the browser has arrived. */
  whenThere(): void;
}

/**
 * Decides what follows when the browser has come to another entry. Older browsers let no page refuse a step, and the others
 * only one after each press, so a step for which the user has to stay is done, and then undone. A new entry in its place
 * would make the browser's buttons skip all entries of the page.
 */
export class StepRules {
  detour?: Detour;
  /** The user was asked about their latest step, and has taken it after all. */
  isAgreed = false;
  /** A step is on its way that nobody is asked about. */
  private isDecided = false;

  constructor(private readonly page: StepActions) {}

  /** Takes a step for the app itself, or one that the user has agreed to. */
  go(steps: number): void {
    this.isDecided = true;
    this.page.go(steps);
  }

  /** Returns whether the screen follows the browser or stays as it is, or whether the user wants to leave the page. */
  arrive(from: Entry, to: Entry): 'follow' | 'stay' | 'leave' {
    const isUsers = !this.detour && !this.isDecided;
    this.isDecided = false;
    // A link or the app has opened another screen, perhaps while the browser was on a detour.
    if (to.isNew) {
      this.detour = undefined;
      return 'follow';
    }
    const stepsBack = from.number - to.number;
    if (isUsers && stepsBack !== 0 && this.isHeld(from, to)) {
      this.detour = { number: from.number, whenThere: this.page.tellReturn };
    }
    if (this.detour) {
      this.goOnDetour(to);
      return 'stay';
    }
    // The first screen has two entries, so the step has only led to the other one.
    return from.isSpare && stepsBack === 1 ? 'leave' : 'follow';
  }

  /** Goes on from the entry on show. */
  goOnDetour({ number }: Entry): void {
    const { detour } = this;
    if (!detour) return;
    if (number !== detour.number) this.page.go(detour.number - number);
    else {
      this.detour = undefined;
      detour.whenThere();
    }
  }

  private isHeld(from: Entry, to: Entry): boolean {
    const stepsBack = from.number - to.number;
    this.isAgreed = false;
    const goOn = () => {
      this.isAgreed = true;
      this.go(-stepsBack);
    };
    const { address, isSpare: isFromSpare } = from;
    return this.page.mustStay({ from: address, isFromSpare, to: to.address, stepsBack, goOn });
  }
}
