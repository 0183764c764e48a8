// The workspace only shows the marketplace's own widgets.
