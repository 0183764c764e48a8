import '#phone/heads/frame/frameFooter';
