type SetterOf<Getter> = Getter extends `${'get' | 'is'}${infer Name}` ? `set${Name}` : never;

export type SettingHolder<Settings> = {
  [Getter in keyof Settings]: () => Settings[Getter];
} & {
  [Getter in keyof Settings as SetterOf<Getter>]: (value: Settings[Getter]) => void;
};

/** The server writes a flag as a boolean or a text, and an amount as a number or a text. */
export type Switch = boolean | string;
export type Amount = number | string;

export const unset = <Kind>(): Kind | null => null;
export const flag = (initial: boolean): Switch => initial;
export const amount = (initial: number): Amount => initial;

const setterOf = (getter: string): string => getter.replace(/^(get|is)/, 'set');

/**
 * Creates a getter and a setter for each setting, from a table of getter names and initial values.
 * The server's scripts call the setters, whose names match those of the getters.
 */
export function settingHolder<Settings extends object>(initial: Settings): SettingHolder<Settings> {
  const values = { ...initial } as Record<string, unknown>;
  const operations: Record<string, (value?: unknown) => unknown> = {};
  for (const getter of Object.keys(values)) {
    operations[getter] = () => values[getter];
    operations[setterOf(getter)] = (value) => {
      values[getter] = value;
    };
  }
  return operations as SettingHolder<Settings>;
}

/** Reads all settings of a holder and restores them, by getter. Unknown settings are ignored. */
export function allSettings<Settings extends object>(
  holder: SettingHolder<Settings>,
  initial: Settings,
) {
  const operations = holder as Record<string, (value?: unknown) => unknown>;
  const getters = Object.keys(initial);
  return {
    getSettings: (): Record<string, unknown> =>
      Object.fromEntries(getters.map((getter) => [getter, operations[getter]?.()])),
    setSettings(settings: Record<string, unknown>): void {
      for (const getter of getters) {
        if (Object.hasOwn(settings, getter)) operations[setterOf(getter)]?.(settings[getter]);
      }
    },
  };
}
