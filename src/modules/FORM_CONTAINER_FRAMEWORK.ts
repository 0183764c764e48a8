import './FORM_FRAMEWORK';
import '#forms/containers/containerManager';
import '#forms/containers/defaultSubmit/defaultSubmit';
import '#forms/requestModels/workflow';
