// A list loads these together when its user opens the first form.
export { FilterForm } from './filterForm';
export { formTemplates } from './formTemplates';
export { openPropertyForm } from './propertyForm';
