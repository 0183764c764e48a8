import '#phone/views/orgChart/orgChartView';
