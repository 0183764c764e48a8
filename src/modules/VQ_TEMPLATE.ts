import '../workspace/templates/templateManager';
