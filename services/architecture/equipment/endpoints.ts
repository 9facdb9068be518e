import { listIn } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { DeviceRankRow, type RankingQuery } from '~/core/energy/equipment/deviceRank';
import { standingBook } from '~/core/energy/equipment/standingBook';
import { spaceEnergyRow } from '~/core/energy/operationRows';

export const buildingBook = standingBook('/QVZ/ENBuild/standingbook', 1);

export const getRanking = spaceEnergyRow<RankingQuery<'sbid'>>('querySpaceDeviceRank').giving(
  plain(listIn('devicerankdata', DeviceRankRow)),
);
