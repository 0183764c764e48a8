import type { Sources } from './sources.mjs';

/** Finds the members that a class sets back to nothing after it has drawn itself. */
export function memberFaults(sources: Sources): string[];
