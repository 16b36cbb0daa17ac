import { createContext, type ReactNode } from 'react';
import { alreadyTold } from '@/core/errors';
import { config } from '@/core/config';
import { links } from '@/platform/links';
import type { Id } from '@/store/records';

// Some teams track their time with an outside service. It gets the task that is to be timed, and runs the timer.

interface Named {
  id?: Id | null;
  name?: string;
}

export interface OutsideTask {
  service?: string;
  permalink?: string;
  account?: { id?: Id } | null;
  group?: Named;
  item?: Named;
  default?: { project_code?: string; project_name?: string };
}

interface OutsideTimer {
  /** of the outside service; nothing on a phone tells of one */
  runningTimer?: unknown;
  /** hands a task over; missing without the service's address */
  open?: (task: OutsideTask) => void;
}

export const HarvestContext = createContext<OutsideTimer>({});

function open({ service, permalink, account, group, item, default: defaults }: OutsideTask): void {
  const domain = config.PRODUCTION_APP_DOMAIN;
  const query = {
    app_name: 'Plenor',
    service: service ?? domain,
    // The outside service puts the id in.
    permalink: permalink ?? `https://${domain}/tasks/%ITEM_ID%`,
    external_account_id: account?.id,
    external_group_id: group?.id,
    external_group_name: group?.name,
    external_item_id: item?.id,
    external_item_name: item?.name,
    default_project_code: defaults?.project_code,
    default_project_name: defaults?.project_name,
  };
  const set = Object.entries(query).filter((field): field is [string, string] => !!field[1]);
  links.open(`${config.HARVEST_HOST}/platform/timer?${new URLSearchParams(set)}`).catch(alreadyTold);
}

const TIMER: OutsideTimer = { open };
const NO_TIMER: OutsideTimer = {};

export const HarvestProvider = ({ children }: { children: ReactNode }) => (
  <HarvestContext value={config.HARVEST_HOST ? TIMER : NO_TIMER}>{children}</HarvestContext>
);
