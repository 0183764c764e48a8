import '#forms/containers/tools/mailListener';
