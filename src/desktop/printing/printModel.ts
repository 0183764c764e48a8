/*
 * Turns the plain data of a form into a model with getters and leaves it under the panel's id for
 * the page that prints it. A model holds sections, and a section holds at most one holder with its
 * field values. The classes are published as well, so other code can build such models itself.
 */
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { type FormPrintModel, leaveForPrint } from '#kit/printing/printModels';

type FieldValues = Record<string, unknown>;

/** The fields of a section: their values by their labels. */
class PrintedField {
  private fields: FieldValues[] = [];

  setFields(fields: FieldValues[]): void {
    // Keeps the caller's array itself, so later changes to that array show up in the model.
    this.fields = fields;
  }

  getFields(): FieldValues[] {
    return this.fields;
  }
}

class PrintedFieldSet {
  private holder?: PrintedField;

  constructor(private readonly title: string) {}

  getSectionTitle(): string {
    return this.title;
  }

  setFields(holder: PrintedField): void {
    this.holder = holder;
  }

  getFields(): PrintedField[] | undefined {
    // Wraps the single holder in a list, or gives undefined if no fields were set.
    return this.holder && [this.holder];
  }
}

/** The data that a form prints. */
class PrintModel implements FormPrintModel {
  private header = '';
  /**
   * Stays undefined until sections are set, which lets a reader tell a form without sections from
   * one with an empty list.
   */
  private fieldSets?: PrintedFieldSet[];

  constructor(
    readonly title: string,
    private readonly mode: 'form',
  ) {}

  getMode(): 'form' {
    return this.mode;
  }

  setPageHeader(header: string): void {
    this.header = header;
  }

  getPageHeader(): string {
    return this.header;
  }

  setFieldSets(fieldSets: PrintedFieldSet[]): void {
    this.fieldSets = fieldSets;
  }

  getFieldSets(): PrintedFieldSet[] | undefined {
    return this.fieldSets;
  }
}

interface FormData {
  formtitle: string;
  fieldsets?: { sectiontitle: string; fields?: FieldValues[] }[];
}

declare global {
  interface VqRoot {
    createPrintModel: typeof createPrintModel;
  }
}

/** Stores the data of a form panel for the page that prints it, in place of the panel's earlier data. */
function createPrintModel(data: FormData, panelId: string, mode: 'form'): void {
  const { formtitle, fieldsets } = data;
  const model = new PrintModel(formtitle, mode);
  // The title serves as the page header too, which would otherwise stay empty.
  model.setPageHeader(formtitle);
  const sections = fieldsets?.map(({ sectiontitle, fields }) => {
    const section = new PrintedFieldSet(sectiontitle);
    const holder = new PrintedField();
    // An empty array is truthy, so a section with no rows still gets its holder; only absent
    // fields leave it without one.
    if (fields) {
      holder.setFields(fields);
      section.setFields(holder);
    }
    return section;
  });
  if (sections) model.setFieldSets(sections);
  leaveForPrint({ [panelId]: model });
}

publish('vq.framework.print', { PrintModel, FieldSet: PrintedFieldSet, Field: PrintedField });
// Assigned directly to the root object, where the global declaration above gives it its type.
vq.createPrintModel = createPrintModel;
