import { Observable } from '#core/events/observable';

/**
 * The base class of widgets that are built from options alone. A widget publishes itself under its name, such as
 * `init.listView`. The constructor runs `_init`, which sets the members. Only required ones need `declare`.
 */
export abstract class FactoryWidget<Options extends object> extends Observable {
  /** Lists and records in the options are not copied, so they stay those of the caller. */
  declare options: Options;

  constructor(given?: Partial<Options>) {
    super(given);
  }

  override construct(given: Partial<Options> = {}): void {
    super.construct();
    const set = Object.entries(given).filter(([, value]) => value !== undefined);
    this.options = { ...this.getDefaults(), ...Object.fromEntries(set) } as Options;
    this._init();
  }

  /** Returns defaults for the options that a caller may omit. */
  protected getDefaults(): Partial<Options> {
    return {};
  }

  /** Draws the widget. */
  protected abstract _init(): void;
}
