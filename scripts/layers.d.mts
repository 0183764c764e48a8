export const bindings: string[];
