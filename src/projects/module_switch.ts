import { useContext, useEffect, useEffectEvent, useMemo } from 'react';
import { DEFAULT_MOBILE_PROJECT_ROUTE } from '@/core/constants';
import { ProjectModuleName } from '@/core/enums';
import type { ProjectScreenProps } from '@/navigation/layouts';
import { updateProps } from '@/navigation/openers';
import { PROJECT } from '@/navigation/screens';
import { NO_ITEMS } from '@/domain/list_selector';
import { RolesAndPermissionsContext, useCurrentUserRoleId } from '@/domain/permissions/provider';
import { useProject } from '@/domain/projects/hooks';
import { storage } from '@/platform/storage';
import type { Id, ProjectModuleEntry } from '@/store/records';

// Which modules of a project a user sees, and which of them is open. What was opened last is kept on the device.

type Modules = readonly ProjectModuleEntry[];

/** They have no screen on a phone. */
const EXCLUDED_PROJECT_MODULES: readonly string[] = [
  ProjectModuleName.forms,
  ProjectModuleName.dashboard,
  ProjectModuleName.calendar,
];
const hasScreen = ({ module_id }: ProjectModuleEntry) => !EXCLUDED_PROJECT_MODULES.includes(module_id);

/** A module names the roles that don't see it by their ids or by their shown names. */
export function getVisibleModules(
  modules: Modules | undefined,
  roleNames: readonly (string | null | undefined)[],
): Modules {
  const visible = (modules ?? NO_ITEMS)
    .filter(({ disabled, hidden_for }) => !disabled && !hidden_for?.some((role) => roleNames.includes(role)))
    .sort((a, b) => a.order - b.order);
  const withScreen = visible.filter(hasScreen);
  return withScreen.length ? withScreen : visible;
}

const isAsked = ({ module_id, embed_id }: ProjectModuleEntry, { module, customViewId }: ProjectScreenProps) =>
  module_id === module && (module !== ProjectModuleName.embed || !customViewId || embed_id === customViewId);

/** The module that was asked for, or the first one when it isn't there. */
export const getActiveModule = (
  visible: Modules,
  asked: ProjectScreenProps,
): ProjectModuleEntry | undefined => {
  const open = visible.filter(hasScreen);
  return open.find((entry) => isAsked(entry, asked)) ?? open[0];
};

function useVisibleModules(projectId: Id): Modules {
  const modules = useProject(projectId)?.project_modules;
  const roleId = useCurrentUserRoleId();
  const roleName = useContext(RolesAndPermissionsContext)?.getRoleName(roleId);
  return useMemo(() => getVisibleModules(modules, [roleId, roleName]), [modules, roleId, roleName]);
}

const getStorageKey = (projectId: Id) => `projectLastModule-${projectId}`;
const NOTHING_ASKED: ProjectScreenProps = {};

/** The modules of the open project, the one that is shown, and the way to another. */
export function useModuleSwitch(projectId: Id, asked = NOTHING_ASKED) {
  const modules = useVisibleModules(projectId);
  const active = getActiveModule(modules, asked);

  const switchProjectModule = (moduleId: string, customViewId?: Id | null) => {
    const entry = modules.find(({ module_id }) => module_id === moduleId) ?? modules[0];
    if (!entry) return;
    const module = entry.module_id;
    storage.setItem(getStorageKey(projectId), module).catch(() => undefined); // the next visit starts elsewhere
    updateProps(PROJECT, { screenProps: { module, customViewId: customViewId ?? undefined } });
  };
  const switchLater = useEffectEvent(switchProjectModule);

  // A tab that is pressed before the device has answered wins.
  const isAnyModule = !asked.module && modules.length > 0;
  useEffect(() => {
    if (!isAnyModule) return undefined;
    let isWanted = true;
    storage.getItem(getStorageKey(projectId)).then(
      (stored) => isWanted && switchLater(stored ?? DEFAULT_MOBILE_PROJECT_ROUTE),
      () => undefined, // the first module stays
    );
    return () => {
      isWanted = false;
    };
  }, [projectId, isAnyModule]);

  // Once another module has taken the place of one that is gone or hidden, it stays.
  const isReplaced = !!asked.module && !!active && !isAsked(active, asked);
  useEffect(() => {
    if (isReplaced) switchLater(DEFAULT_MOBILE_PROJECT_ROUTE);
  }, [isReplaced]);

  return { modules, active, switchProjectModule };
}
