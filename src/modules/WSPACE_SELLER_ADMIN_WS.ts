import './VQ_READY';
import '#marketplace/incidents/administration/adminLists';
import '#marketplace/incidents/administration/subjectForm';
import '#marketplace/incidents/columnFilters';
import '#marketplace/incidents/templates/incidentTemplates';
