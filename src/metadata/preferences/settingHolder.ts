type SetterOf<Getter> = Getter extends `${'get' | 'is'}${infer Name}` ? `set${Name}` : never;

export type SettingHolder<Settings> = {
  [Getter in keyof Settings]: () => Settings[Getter];
} & {
  [Getter in keyof Settings as SetterOf<Getter>]: (value: Settings[Getter]) => void;
};

/** The server writes a flag as a boolean or as a text, and an amount as a number or as a text. */
export type Flag = boolean | string;
export type Amount = number | string;

export const unset = <Kind>(): Kind | null => null;
export const flag = (initial: boolean): Flag => initial;
export const amount = (initial: number): Amount => initial;

/**
 * Gives each setting a getter and a setter from one table of getter names and initial values.
 * The server's scripts call the setters: each is named after its getter.
 */
export function settingHolder<Settings extends object>(initial: Settings): SettingHolder<Settings> {
  const values = { ...initial } as Record<string, unknown>;
  const operations: Record<string, (value?: unknown) => unknown> = {};
  for (const getter of Object.keys(values)) {
    operations[getter] = () => values[getter];
    operations[getter.replace(/^(get|is)/, 'set')] = (value) => {
      values[getter] = value;
    };
  }
  return operations as SettingHolder<Settings>;
}
