import './VQ_READY';
import '#marketplace/incidents/workspace/workspaceHandlers';
import '#marketplace/incidents/actions/actionHandlers';
