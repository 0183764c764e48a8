export { loading } from '#device/startUp/metadataLoader';
