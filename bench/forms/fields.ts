const kinds = ['text', 'number', 'flag', 'choice', 'date'] as const;

export interface Field {
  id: string;
  label: string;
  kind: (typeof kinds)[number];
}

export const choices = ['Pune', 'Agra', 'Kochi', 'Nagpur', 'Nashik'];

export const fieldsOf = (count: number): Field[] =>
  Array.from({ length: count }, (_, index) => ({
    id: `F${index}`,
    label: `Field ${index + 1}`,
    kind: kinds[index % kinds.length] as Field['kind'],
  }));

export interface Form {
  open(): void;
  /** Returns what the form's data hold for a field. */
  valueAt(id: string): unknown;
  close(): void;
}

/** A contender gets its definition ready at once, since that is not measured. */
export type Contender = (elem: HTMLElement, fields: Field[]) => Form;
