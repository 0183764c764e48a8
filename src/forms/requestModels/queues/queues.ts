const queueNames = ['DRAFT', 'PENDING', 'PROCESSED', 'REJECTED'];

export const queueWidgets = queueNames.map((name) => `RM_ACTSUM_${name}_APP`);

export const queueViews = queueNames.map((name) => `RM_ACTSUM_${name}_VIEW`);

/** The container widget whose tabs are the queues, or categories of queues. */
export const libraryWidget = 'RM_ACTSUM_LIB_APP';
