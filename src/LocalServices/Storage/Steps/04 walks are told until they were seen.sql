-- The last walk on the adventure's road, as long as the game has not asked for the road it led along.
ALTER TABLE players ADD COLUMN adventure_untold TEXT;
