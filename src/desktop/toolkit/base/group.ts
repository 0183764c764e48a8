import type { Component } from './component';

/** Of the members of a group, only one is chosen. They stand in one container. */
export interface GroupMember extends Component {
  group?: string;
}

export function othersInGroup<Member extends GroupMember>(member: Member): Member[] {
  const { group, owner } = member;
  if (!group) return [];
  return (owner?.items ?? []).filter(
    (other): other is Member => other !== member && (other as Member).group === group,
  );
}
