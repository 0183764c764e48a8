import type { LoadedFrame } from '#workspace/contract/widgetFrame';
import type { ExportedList } from '../export/gridExportFields';

/** Describes the list from which the user picks the value of a field. */
export interface LookupList {
  /** Empty for a field that has no list. */
  widgetId: string;
  title: string;
  /** Called once, whoever has closed the list. */
  onClose(): void;
}

export interface MediaChoice {
  /** Without any, the usual sources are offered. */
  sourceType: string[];
  /** Shows why there is no choice. */
  errorLog: HTMLElement;
  take(file: File): void;
}

/** What differs between the bindings that draw these fields. */
export interface FieldBinding {
  /** Shows that the shared calendar is on its way, and returns what takes the sign off. */
  startLoading?(text: string): () => void;
  /**
   * Lets the phone's back key close something that lies above the page, which it would leave otherwise. The returned
   * function says that it has closed.
   */
  closeOnBack(id: string, close: () => void): () => void;
  /**
   * Offers the phone's camera, gallery and files, and hands over each file. Returns false where the page has to
   * ask with a file input.
   */
  chooseMedia(choice: MediaChoice): boolean;
  /** A new file goes to the end of its list, and not to the start. */
  appendsFiles(): boolean;
  /** The device's own date input serves instead of the calendar. */
  readonly usesNativeDates?: boolean;
  /** Opens the list in a pop-up, and returns the function that closes it. */
  showLookup(list: LookupList): () => void;
  /** Returns what an export of the widget in this frame needs. */
  exportedList(frame: LoadedFrame): ExportedList | undefined;
  /**
   * Puts the frame of a form container before the user, above the page and the earlier containers. Returns the function
   * that takes it away. A user who goes back leaves it with `onBackKey`.
   */
  showContainer(frame: HTMLElement, pageId: string, onBackKey: () => void): () => void;
  /** Holds the classes of the marks behind labels. Without these, only an item that has to be filled has one. */
  readonly labelMarks?: { conditional: string; optional: string };
  /** A text that isn't valid has the mark on its control, and not on the box around that. */
  readonly marksTextControls?: boolean;
}

let current: FieldBinding | undefined;

/** A page has the code of one binding, which hands this over when its form module loads. */
export function setFieldBinding(binding: FieldBinding): void {
  current = binding;
}

export function fieldBinding(): FieldBinding {
  if (!current) throw new Error('No binding has said how it serves these fields.');
  return current;
}
