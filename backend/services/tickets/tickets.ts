/*
 * Brings all ticket kinds onto the server. Every kind gets its list, record, step and table
 * answers from `serveTickets`; only work and operation tickets get a PDF path as well. The kept
 * files are served for all kinds together, and three lookups of substations and lines are added at
 * the end.
 */
import { pathsOf } from '~/core/ticket/model/names';

import { refuse, type Handler } from '../../answer';
import { micro } from '../../micro';
import { equipmentOf, type ClassName } from '../../world/equipment';
import operationTickets from '../../world/flows/operationTickets';
import pvAndDistributionTickets from '../../world/flows/pvAndDistributionTickets';
import standardTickets from '../../world/flows/standardTickets';
import workTickets from '../../world/flows/workTickets';
import { orgsUnder } from '../../world/organisations';
import { pdfReply } from '../../world/pdf';
import type { Tickets } from '../../world/tickets/defineTickets';
import { ticketPdf } from '../../world/tickets/ticketPdf';
import { serveKeptFiles } from './serveKeptFiles';
import { serveTickets } from './serveTickets';

function servePdf(tickets: Tickets): void {
  // A refusal with the status 200 would be stored as the file.
  micro.post(pathsOf(tickets.kind).pdf.slice(1), ({ args, user }) => {
    // The ticket is sought in the list that this user sees, not among all tickets, so one outside
    // that list is refused just like one that doesn't exist.
    const { record, number } =
      tickets.list(user).find(filed => filed.record.uuid === args.uuid) ?? refuse(`${tickets.title}不存在`, 40400, 404);
    return pdfReply(ticketPdf(tickets, record), number);
  });
}

/** Answers with a unit's substations, or with its lines. */
const stationsOf =
  (className: ClassName): Handler =>
  ({ text, user }) => {
    const isSeen = orgsUnder(user.orgNo).some(({ orgNo }) => orgNo === text('orgNo'));
    // A unit that isn't under the user's own gives an empty list, not a refusal. Ids are sent as
    // texts.
    return (isSeen ? equipmentOf(text('orgNo'), className) : []).map(({ id, name }) => ({ id: String(id), name }));
  };

export default () => {
  // A kind put into `printed` gets both its usual answers and a PDF; one added only to `all` has
  // no PDF path.
  const printed = [...workTickets, ...operationTickets];
  const all = [...printed, ...standardTickets, ...pvAndDistributionTickets];
  all.forEach(serveTickets);
  printed.forEach(servePdf);
  serveKeptFiles(all);

  micro.post('aqsc-czp-microservice-business/aqsc/czp/getSubStationList', stationsOf('Substation'));
  micro.post('aqsc-czp-microservice-business/aqsc/czp/querySDLineList', stationsOf('SDLine'));
  micro.post('ptm-microservice-business/ptm/common/getLineList', stationsOf('Line'));
};
