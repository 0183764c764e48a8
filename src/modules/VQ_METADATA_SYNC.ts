import '#metadata/sync/metadataSync';
