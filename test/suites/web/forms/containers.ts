import '#modules/FORM_CONTAINER_FRAMEWORK';

export { sharedContainers as webContainers } from '../../forms/sharedContainers';
