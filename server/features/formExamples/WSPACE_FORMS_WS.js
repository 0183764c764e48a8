// The package holds the listener of `ADAPTER_FORM`, but no page of the app loads it.
await import(new URL('pluginAdapterListener.js', document.baseURI));
