-- Without row numbers each text of some thousand letters took a page of its own.
CREATE TABLE texts (
  player TEXT NOT NULL REFERENCES players(id),
  key TEXT NOT NULL,
  value TEXT NOT NULL,
  public INTEGER NOT NULL,
  updated INTEGER NOT NULL,
  PRIMARY KEY (player, key)
);
INSERT INTO texts SELECT player, key, value, public, updated FROM player_data;
DROP TABLE player_data;
ALTER TABLE texts RENAME TO player_data;
