import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { type FormPrintModel, leaveForPrint } from '#kit/printing/printModels';

type FieldValues = Record<string, unknown>;

/** The fields of a section: their values by their labels. */
class Field {
  private fields: FieldValues[] = [];

  setFields(fields: FieldValues[]): void {
    this.fields = fields;
  }

  getFields(): FieldValues[] {
    return this.fields;
  }
}

class FieldSet {
  private holder?: Field;

  constructor(private readonly title: string) {}

  getSectionTitle(): string {
    return this.title;
  }

  setFields(holder: Field): void {
    this.holder = holder;
  }

  getFields(): Field[] | undefined {
    return this.holder && [this.holder];
  }
}

/** The data that a form prints. */
class PrintModel implements FormPrintModel {
  private header = '';
  private fieldSets?: FieldSet[];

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

  setFieldSets(fieldSets: FieldSet[]): void {
    this.fieldSets = fieldSets;
  }

  getFieldSets(): FieldSet[] | undefined {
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
  model.setPageHeader(formtitle);
  const sections = fieldsets?.map(({ sectiontitle, fields }) => {
    const section = new FieldSet(sectiontitle);
    const holder = new Field();
    if (fields) {
      holder.setFields(fields);
      section.setFields(holder);
    }
    return section;
  });
  if (sections) model.setFieldSets(sections);
  leaveForPrint({ [panelId]: model });
}

publish('vq.framework.print', { PrintModel, FieldSet, Field });
vq.createPrintModel = createPrintModel;
