import type { Synced } from '../core/sync/metadataSync';

/** An item has its properties under their full names. The server shortens them when it sends. */
export interface Item {
  itemId: string;
  itemType: string;
  children?: Item[];
  [property: string]: unknown;
}

export interface Form extends Synced {
  id: string;
  definition: { formId: string; children: Item[]; [property: string]: unknown };
}

/** A container gives a form its title bar, tools and buttons. */
export interface FormContainer extends Synced {
  id: string;
  definition: { CONTAINER_ID: string; FORM_ID: string; [field: string]: unknown };
}

/** Builds an item that is visible and editable. Its id is the key of its label. */
export const item = (id: string, type: string, properties = {}): Item => ({
  itemId: id,
  itemType: type,
  displayNmKey: id,
  visibleInd: 'Y',
  editableInd: 'Y',
  ...properties,
});

/** Builds a form. Its id is the key of its title. */
export const form = (id: string, items: Item[], properties = {}): Form => ({
  id,
  definition: {
    formId: id,
    formTitle: id,
    bundleKey: 'fulfilment',
    additionalData: {},
    addDataDrivenItems: [],
    children: items,
    ...properties,
  },
});

/** Builds a container that can be closed and has no other tools or buttons. */
export const formContainer = (id: string, content: Form, fields = {}): FormContainer => ({
  id,
  definition: {
    CONTAINER_ID: id,
    FORM_ID: content.id,
    BUNDLE_KEY: 'fulfilment',
    HELP_IND: 'N',
    EXPORT_IND: 'N',
    PRINT_IND: 'N',
    CLOSED_IND: 'Y',
    ACTIONS: [],
    ...fields,
  },
});
