import './VQ_READY';
import '#marketplace/incidents/workspace/workspaceHandlers';
import '#marketplace/incidents/actions/actionHandlers';
import '#marketplace/incidents/administration/subjectForm';
import '#marketplace/incidents/templates/incidentTemplates';
import '#marketplace/common/session/waitForUser';
