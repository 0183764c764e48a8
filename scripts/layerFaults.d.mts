import type { Sources } from './sources.mjs';

/** Holds the sources against the table of layers. */
export function layerFaults(sources: Sources): string[];
