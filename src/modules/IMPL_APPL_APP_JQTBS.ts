import '#phone/heads/app/app';
