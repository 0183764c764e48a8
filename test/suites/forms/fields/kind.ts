import type { PlainOptions } from '../../../market/commands';

export interface Sample {
  /** The model holds this. */
  stored: unknown;
  /** The user reads this in the field. */
  shown: string;
  /** The user reads this in view mode, where that is something else. */
  viewed?: string;
  /** The user types or picks this, where that is not the shown text. */
  entered?: string;
}

/** A case that needs one of these is left out for a type that lacks it. */
export type Feature =
  /** It shows a value of the model. */
  | 'value'
  /** The user can enter a value. */
  | 'input'
  /** It can be empty, and so fail as a mandatory field. */
  | 'emptiness'
  /** A reset of the whole form brings its first value back, and does not empty it. */
  | 'restart'
  /** It has a control that a label names. */
  | 'label'
  /** It has a place for an error message. */
  | 'message'
  /** The user can see it at all. */
  | 'sight';

/** Is one row of the table. It knows an item type from its metadata alone. */
export interface FieldKind {
  itemType: string;
  /** Tells two rows of one item type apart. */
  variant?: string;
  /** The item has these besides its id, type and label. */
  properties?: object;
  /** Entering the second over the first must take one change. */
  samples: [Sample, Sample];
  /** The user reads this in a field without a value. It is the empty text unless given. */
  blank?: string;
  lacks?: Feature[];
  /**
   * Puts a text wherever the type shows one from outside: as value, option or file name. `shown`
   * is left out where that is markup.
   */
  hostile?(text: string): { properties?: object; stored: unknown; shown?: string };
  /** The server needs these too, as a lookup needs its widget. */
  market?: Omit<PlainOptions, 'forms'>;
}
