/** The template manager finds the marketplace's templates under this path. */
export const templateFolder = 'templates/zav/fulfilment';
