import '#modules/FORM_CONTAINER_FRAMEWORK';
import '#modules/jqm_FORM_CONTAINER_FRAMEWORK';

export { sharedContainers as touchContainers } from '../../forms/sharedContainers';
