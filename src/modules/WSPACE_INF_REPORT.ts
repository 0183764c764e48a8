import '#reports/infoReports/apps/reportApps';
