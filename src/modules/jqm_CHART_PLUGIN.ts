import '#kit/charts/adapter/chartComponent';
