UPDATE seasons SET ranks = json_replace(ranks,
  '$[0].LosingRankPoints', 12, '$[1].LosingRankPoints', 14, '$[2].LosingRankPoints', 16, '$[3].LosingRankPoints', 18,
  '$[4].LosingRankPoints', 20, '$[5].LosingRankPoints', 21, '$[6].LosingRankPoints', 23, '$[7].LosingRankPoints', 24)
WHERE closed = 0 AND json_array_length(ranks) = 8 AND json_extract(ranks, '$[0].LosingRankPoints') = 0 AND json_extract(ranks, '$[7].LosingRankPoints') = 25;
