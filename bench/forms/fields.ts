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
  /** Returns the field's value in the form's data. */
  valueAt(id: string): unknown;
  close(): void;
}

/** The definition is prepared at once, since that is not measured. */
export type Contender = (elem: HTMLElement, fields: Field[]) => Form;
