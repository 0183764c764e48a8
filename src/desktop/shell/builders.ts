import { type ComponentClass, untypedRegistry } from '#core/registries/componentRegistry';
import type { Criteria } from '#core/registries/criteriaText';
import type { Component } from '../toolkit/base/component';

type Builder<Given extends unknown[], Made> = (...given: Given) => Made;

/**
 * Some parts of a workspace come from functions, which are registered as classes are. Business code may put
 * its own in their place.
 */
export const registerBuilder = <Given extends unknown[]>(
  criteria: Criteria,
  build: Builder<Given, Component>,
): void => untypedRegistry.registerCmp(criteria, build as unknown as ComponentClass);

/** Logs an error when there is none. */
export const findBuilder = <Given extends unknown[], Made>(
  criteria: Criteria,
): Builder<Given, Made> | undefined =>
  untypedRegistry.getCmp(criteria) as unknown as Builder<Given, Made> | undefined;
