/*
 * Lets a real form manager run in tests without a server or a screen. A setting names the
 * components, the definition and the handlers of a form, and a small wrapper class takes the place
 * of a binding. The components are spies that write their calls to one shared list, which each
 * start of a form empties. A test therefore starts a form, acts on it and then compares the list.
 */
import type { Listener } from '#core/events/observable';
import { untypedRegistry } from '#core/registries/componentRegistry';
import { VFLR } from '#core/registries/handlerRegistries';
import type { ItemDefinition } from '../contract/definition';
import type { FormField } from '../contract/field';
import type { FieldValue, WrapperConfig } from '../contract/wrapper';
import { type FormConfig, FormManager } from './formManager';

type Components = Record<string, object | undefined>;

export interface Setting extends FormConfig {
  /** The components that the wrapper finds once the form is drawn, by item id. */
  components?: Components;
  definition?: ItemDefinition;
  /** Additional members of the wrapper, which may replace others. */
  wrapper?: object;
  registerHandlers?(form: FormManager): void;
}

/** A line such as "NAME.setValue(Asha,false)" for each call of a spy. */
export const calls: string[] = [];

export const takeCalls = (): string[] => calls.splice(0);

/** Returns an object whose operations only record their calls. */
export function spy(name: string, operations: string, members = {}): FormField {
  // `join` writes undefined as nothing, and the trailing commas are cut. The arguments '5', false,
  // undefined, undefined thus read "5,false", while a leading empty value stays visible as
  // ",false".
  const writeDown =
    (operation: string): Listener =>
    (...given) =>
      void calls.push(`${name}.${operation}(${given.join().replace(/,+$/, '')})`);
  const spies = operations.split(' ').map((operation) => [operation, writeDown(operation)]);
  return { isFormField: true, ...Object.fromEntries(spies), ...members };
}

/** Returns a repeated sub-form with these rows. */
export const rowsOf = (...items: Components[]) => ({
  items,
  findField: (index: number, itemId: string) => items[index]?.[itemId],
});

function registerBinding({ components = {}, wrapper }: Setting): void {
  class Wrapper {
    readonly config: WrapperConfig['config'];

    constructor({ config }: WrapperConfig) {
      this.config = config;
      // The class fields are already set here, so a member of the setting replaces the default of
      // the same name, including `destroy`.
      Object.assign(this, wrapper);
    }

    getItem = () => ({});
    hasChildren = () => true;
    findSubForms = () => [];
    appendFormPanel = () => {};
    destroy = () => this.config.listeners.destroy();

    findField(_by: string, itemId: string, index = 0, multiFormId?: string): FormField[] | null {
      // A search before the render fails here, which the manager's own search must turn into null.
      if (!this.config.fm.formPanelRendered) throw new Error('The form is not drawn.');
      // Without a sub-form the key is '', which normally finds no rows, so the item id is looked
      // up directly.
      const rows = components[multiFormId ?? ''] as ReturnType<typeof rowsOf> | undefined;
      const found = rows ? rows.findField(index, itemId) : components[itemId];
      return found ? [found] : null;
    }

    setValues(values: FieldValue[], updatesModel: boolean): void {
      for (const { id, value, index, multiFormId } of values) {
        this.findField('name', id, index, multiFormId)?.[0]?.setValue?.(value, updatesModel);
      }
    }
  }
  untypedRegistry.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, Wrapper);
  untypedRegistry.registerCmp(
    { COMP_TYPE: 'FORM_PANEL' },
    class {
      getItem = () => ({});
    },
  );
}

/** Starts the form "F" in designer mode, which needs no server. It waits for `finishRender`. */
export function startForm(setting: Setting = {}): FormManager {
  const { components, definition, wrapper, registerHandlers, ...config } = setting;
  // Calls that an earlier form recorded would otherwise appear in the expectations of this one.
  takeCalls();
  registerBinding({ components, wrapper });
  VFLR.registerListener(
    'F',
    class {
      constructor(private readonly given: { fm: FormManager }) {}
      registerHandlers = () => registerHandlers?.(this.given.fm);
    },
  );
  // The definition comes last, so it can replace the empty list of children.
  const formMetaData = JSON.stringify({ formId: 'F', children: [], ...definition });
  // The setting comes last too, so a test can give another form id, even an empty one.
  return new FormManager({ formId: 'F', designerMode: true, formMetaData, ...config });
}

export function drawnForm(setting?: Setting): FormManager {
  const form = startForm(setting);
  form.finishRender();
  return form;
}
