import './contract/formComponents';
import { type Criteria, criteriaText } from '#core/registries/criteriaText';
import { publish } from '#core/registries/publish';
import { createRegistry } from '#core/registries/registry';

type Known = VqFormComponents[keyof VqFormComponents];

/** Selects the registrations that match the given criteria. */
type Matching<Given, One = Known> = One extends Known
  ? Given extends One['criteria']
    ? One
    : never
  : never;

type ConfigFor<Given> = Matching<Given>['config'];
type InstanceFor<Given> = Matching<Given>['instance'];

/**
 * Our own code calls the registry with the types of the map. Server scripts may use any criteria.
 */
export interface FormComponentRegistry {
  registerFormCmp<const Given extends Known['criteria'], Config extends ConfigFor<Given>>(
    criteria: Given,
    component: new (config: Config) => NoInfer<InstanceFor<Given>>,
  ): void;
  /** A missing class is not logged, because no binding draws every type. */
  getFormCmp<const Given extends Known['criteria']>(
    criteria: Given,
  ): (new <Config extends ConfigFor<Given>>(config: Config) => InstanceFor<Given>) | undefined;
}

declare global {
  var VFCR: FormComponentRegistry;
}

const classes = createRegistry(
  (criteria: Criteria) => criteriaText(criteria),
  () => undefined,
);

/** Finds the class of the loaded binding for the component type of an item. */
export const VFCR = {
  registerFormCmp: classes.registerHandler,
  getFormCmp: classes.getHandler,
} as FormComponentRegistry;

publish('vq.core.form.FormRegistry', VFCR);
globalThis.VFCR = VFCR;
