import type { PlainOptions } from '../../../market/commands';

export interface Sample {
  /** The value in the model. */
  stored: unknown;
  /** The text that the user sees in the field. */
  shown: string;
  /** The text in view mode, if that is different. */
  viewed?: string;
  /** The text that the user types or picks, if that is not the shown one. */
  entered?: string;
}

/** A case that needs one of these is skipped for a type that lacks it. */
export type Feature =
  /** The field shows a value of the model. */
  | 'value'
  /** The user can enter a value. */
  | 'input'
  /** It can be empty, and so fail as a mandatory field. */
  | 'emptiness'
  /** A reset of the whole form brings its first value back, and does not empty it. */
  | 'restart'
  /** It has a control that a label names. */
  | 'label'
  /** It shows error messages. */
  | 'message'
  /** The user can see it at all. */
  | 'sight';

/** Servers write the same value in these other ways, too. */
export type OtherForm = 'references' | 'blanks' | 'zeros' | 'number';

/** One row of the table. It describes an item type only by its metadata. */
export interface FieldKind {
  itemType: string;
  /** Distinguishes two rows with the same item type. */
  variant?: string;
  /** Properties of the item in addition to its id, type and label. */
  properties?: object;
  /** Replacing the first by the second must raise a single change. */
  samples: [Sample, Sample];
  /** The other forms in which a stored value of this kind may come. Every kind may have null for no value. */
  otherForms?: OtherForm[];
  /** The text in a field without a value. By default it is empty. */
  blank?: string;
  lacks?: Feature[];
  /** The form hears of a choice by an event of its own. */
  tellsChoice?: boolean;
  /**
   * Inserts a text wherever the type shows one from outside: as value, option or file name. `shown` is undefined if
   * the text is shown as markup.
   */
  hostile?(text: string): { properties?: object; stored: unknown; shown?: string };
  /** Further data that the server needs, such as the widget of a lookup. */
  market?: Omit<PlainOptions, 'forms'>;
}
