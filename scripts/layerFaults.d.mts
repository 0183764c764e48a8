/** Holds the sources, a map from path to text, against the table of layers. */
export function layerFaults(sources: Map<string, string>): string[];
