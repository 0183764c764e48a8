import '#forms/model/formModel';
import '#forms/screenView/formScreenView';
