import { type ComponentClass, untypedRegistry } from '#core/registries/componentRegistry';
import type { Criteria } from '#core/registries/criteriaText';
import type { Component } from '../toolkit/base/component';

type Builder<Given extends unknown[], Made> = (...given: Given) => Made;

/**
 * Registers a function that builds a part of a workspace. These are registered like classes, so that business code
 * can replace them.
 */
export const registerBuilder = <Given extends unknown[]>(
  criteria: Criteria,
  build: Builder<Given, Component>,
): void => untypedRegistry.registerCmp(criteria, build as unknown as ComponentClass);

/** Returns a registered builder. If there is none, that is logged as an error. */
export const findBuilder = <Given extends unknown[], Made>(
  criteria: Criteria,
): Builder<Given, Made> | undefined =>
  untypedRegistry.getCmp(criteria) as unknown as Builder<Given, Made> | undefined;
