const queueNames = ['DRAFT', 'PENDING', 'PROCESSED', 'REJECTED'];

export const queueWidgets = queueNames.map((name) => `RM_ACTSUM_${name}_APP`);

export const queueViews = queueNames.map((name) => `RM_ACTSUM_${name}_VIEW`);

/** This container widget holds the queues as tabs, or categories that hold them. */
export const libraryWidget = 'RM_ACTSUM_LIB_APP';
