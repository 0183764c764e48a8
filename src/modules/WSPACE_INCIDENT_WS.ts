import './VQ_READY';
import '#marketplace/incidents/workspace/workspaceHandlers';
