import '#touch/views/chart/chartView';
