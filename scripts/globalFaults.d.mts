import type { Sources } from './sources.mjs';

/** Finds the globals that a file uses although it could import them. */
export function globalFaults(sources: Sources): string[];
