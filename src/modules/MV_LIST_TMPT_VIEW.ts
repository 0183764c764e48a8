import '#phone/views/rowTemplates/listTemplateView';
