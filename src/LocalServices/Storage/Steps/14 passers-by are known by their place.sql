-- Programs begin thousands of guests at one network address. A short digest of it tells too little to find anybody by.
ALTER TABLE players ADD COLUMN place TEXT;
CREATE INDEX players_who_passed_by_places ON players(place)
  WHERE islander = 0 AND deleted = 0 AND battles = 0 AND experience = 0 AND adventure_step = 0 AND place IS NOT NULL;
