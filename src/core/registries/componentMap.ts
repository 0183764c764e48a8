/** Connects criteria with the configuration and the type of their class. */
export interface Registration<Criteria, Config, Instance> {
  criteria: Criteria;
  config: Config;
  instance: Instance;
}

declare global {
  /**
   * Lists all registrations of `VLCR`. The layers above the core add theirs by declaration merging.
   */
  interface VqComponents {}
}

type Known = VqComponents[keyof VqComponents];

export type KnownCriteria = Known['criteria'];

/** Selects the registrations whose criteria have the same keys as the given ones and match them. */
type Matching<Given, One = Known> = One extends Known
  ? [Given, keyof Given] extends [One['criteria'], keyof One['criteria']]
    ? One
    : never
  : never;

export type ConfigFor<Given> = Matching<Given>['config'];

/**
 * If two callers use the same criteria with different configurations, the configuration decides.
 */
export type InstanceFor<Given, Config, One = Matching<Given>> = One extends Known
  ? Config extends One['config']
    ? One['instance']
    : never
  : never;

export type ClassFor<Given, One = Matching<Given>> = One extends Known
  ? new (
      config: One['config'],
      options?: never,
    ) => One['instance']
  : never;
