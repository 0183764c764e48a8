/**
 * Gives TypeScript code types for the layer lists that `layers.mjs` computes.
 */
export const bindings: string[];
export const layers: Record<string, string[]> & { modules: string[] };
