/** Ties criteria to the configuration that their class is built from, and to what it has to offer. */
export interface Registration<Criteria, Config, Instance> {
  criteria: Criteria;
  config: Config;
  instance: Instance;
}

declare global {
  /** Lists every registration of `VLCR`. The layers above the core add theirs by merging. */
  interface VqComponents {}
}

type Known = VqComponents[keyof VqComponents];

export type KnownCriteria = Known['criteria'];

/** Picks the registrations whose criteria have the same keys as the given ones, and fit them. */
type Matching<Given, One = Known> = One extends Known
  ? [Given, keyof Given] extends [One['criteria'], keyof One['criteria']]
    ? One
    : never
  : never;

export type ConfigFor<Given> = Matching<Given>['config'];

/** Where two callers build the same criteria from different records, the record decides. */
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
