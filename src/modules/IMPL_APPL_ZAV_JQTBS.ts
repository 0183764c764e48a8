import '#phone/heads/zav/zav';
