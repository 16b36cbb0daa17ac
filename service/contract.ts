// What the app relies on, in one place: every call with an example, and the records that travel. The tests ask
// the service each of them.

/**
 * One call a line, under the token that it takes: method, path with its query, body, and after "=>" the shape
 * of the answer where the app reads it. "$labels" stands for the id of a label of the demo team.
 */
export const callTable = `
# none
GET api/team/saml_url?team_url=tidewater => { saml_login_url: string }
GET api/use_backup_domain => { use_backup_domain: boolean }
POST auth/apple {"idToken":"t","email":"new@zidorizu.test","name":"New"} => { token: string; signup: boolean }
POST auth/check_email {"email":"demo@zidorizu.test"} => { used: boolean }
GET auth/google => page
GET auth/invite?token=welcometom => page
POST auth/invite {"token":"welcometom","name":"Tom","password":"Secret-1"} => page ! invite_accept
POST auth/invite/accept {"token":"welcometom","name":"Tom","password":"Secret-1"} ! invite_accept
POST auth/invite/check {"token":"welcometom"}
POST auth/logout {"expire_tokens":[]}
GET auth/microsoft
GET auth/microsoft/callback => page
POST auth/password/forgot {"email":"demo@zidorizu.test"}
POST auth/password/reset {"email":"demo@zidorizu.test","token":"$reset","password":"Secret-1"}
GET auth/reset?email=demo@zidorizu.test&token=$reset => page
POST auth/reset {"email":"demo@zidorizu.test","token":"$reset","password":"Secret-1"} => page
POST auth/signin {"email":"jonas@zidorizu.test","password":"demo"} => { master_token: string; team_tokens: TeamTokenEntry[]; additionalAuth: unknown }
POST auth/signin/2fa_token {"email":"jonas@zidorizu.test","password":"demo","token":"123456"} => { master_token: string; team_tokens: TeamTokenEntry[] }
POST auth/signup {"email":"new@zidorizu.test","code":"$code","name":"New","password":"Secret-1"} => { id: Id; master_token: string }
POST log {"log":"text"}
GET users/sso_providers/demo%40zidorizu.test => { sso_providers: unknown[] }
POST verify {"email":"new@zidorizu.test","device_code":"$signature"}
POST verify/check {"email":"new@zidorizu.test","code":"$code"} => { data: unknown }
POST verify/invited {"email":"new@zidorizu.test"}

# account
GET accounts => { accounts: ExternalAccountRecord[] }
POST accounts {"provider":"google","code":"c"} => { id: Id } ! account_linked
DELETE accounts/$outside ! account_unlinked
GET accounts/$outside/token
GET api/team/available-teams
POST auth/slack {"slackToken":"t"}
GET auth/tokens => { team_tokens: TeamTokenEntry[] }
GET sso_accounts => { accounts: ExternalAccountRecord[] }
DELETE sso_accounts/$outside ! account_unlinked
GET teams => { items: TeamRecord[]; hasMore: boolean; teams: { items: TeamRecord[] } }
POST teams {"url":"side-street","name":"Side Street"} => TeamRecord & { token: string }
GET teams/access/tidewater => TeamAccessAnswer
POST teams/join {"team_ids":[]}
GET teams/linked_teams => LinkedAccount[]
PUT users/me {"name":"Mara L.","tz_offset":"-120"} ! user_updated
DELETE users/me ! member_left
PUT users/me/email {"email":"mara@zidorizu.test","password":"demo"} ! user_updated
GET users/me/linked_accounts => { linked_accounts: ConnectedAccountRecord[] }
POST users/me/linked_accounts {"password":"demo","account_email":"ana@zidorizu.test","account_password":"demo"} => ConnectedAccountRecord
DELETE users/me/linked_accounts {"account_email":"ana@zidorizu.test","password":"demo"}
PUT users/me/password {"new_password":"Secret-1","old_password":"demo"}
POST users/me/push-notifications
DELETE users/me/push-notifications

# team
GET annotations => { items: AnnotationRecord[]; hasMore: boolean }
POST annotations {"type":"point","file_id":"$files","geometry":{"x":1},"text":"Here"} => { annotation: AnnotationRecord } ! annotation_created
GET annotations/$annotations => AnnotationRecord
PUT annotations/$annotations {"geometry":{"x":2}} ! annotation_edited
DELETE annotations/$annotations ! annotation_removed
GET api/members/basicinfo
GET api/search?type=task&query=photo => SearchResultPage
GET api/shorten?url=https://zidorizu.test/x => { link: string }
GET api/team
GET api/unshorten/aHR0cHM => { url: string }
POST api/webhooks
GET api/webhooks/webhook1
PUT api/webhooks/webhook1
DELETE api/webhooks/webhook1
GET apps => { apps: AppRecord[]; hasMore: boolean }
POST apps {"name":"Till"} => { app: AppRecord }
PUT apps/authenticate/app12345
GET apps/$apps => AppRecord
PUT apps/$apps {"name":"Till 2"}
DELETE apps/$apps
GET automations => { automations: AutomationRecord[]; hasMore: boolean }
POST automations {"projectId":"p_website","name":"Tidy up"} => { automation: AutomationRecord } ! automation_created
GET automations/$automations => AutomationRecord
PUT automations/$automations {"name":"Tidy"} ! automation_edited
DELETE automations/$automations ! automation_removed
POST batch {"requests":[{"method":"put","url":"tasks/t_photos_demo","body":{"name":"New"}}]}
GET chats => { items: DiscussionRecord[]; hasMore: boolean }
POST chats {"type":"group","name":"Lunch","member_ids":"m_ana_demo,m_jonas_demo"} => DiscussionRecord ! chat_created
GET chats/$group => DiscussionRecord
PUT chats/$group {"name":"Lunch at one"} ! chat_edited
DELETE chats/$group ! chat_removed
POST chats/$group/leave ! chat_leave
PUT chats/$group/members {"members":["m_guest_demo"]} ! chat_created chat_edited
DELETE chats/$group/members {"members":["m_ana_demo"]} ! chat_edited chat_kicked
POST chats/$group/mute ! chat_muted
POST chats/$group/pin {"message_id":"$messages"} ! chat_edited
POST chats/$group/unmute ! chat_unmuted
POST checklists {"task_id":"t_photos_demo","name":"Steps"} => ChecklistRecord ! checklist_created
GET checklists/$checklists => ChecklistRecord
POST checklists/$checklists [{"id":"temp1","name":"One","completed":false,"order":3}] => ChecklistItemRecord[] ! checklist_item_created
PUT checklists/$checklists {"name":"Steps"} ! checklist_edited
DELETE checklists/$checklists ! checklist_removed
PUT checklists/$checklists/$item {"completed":true} ! checklist_item_edited
DELETE checklists/$checklists/$item ! checklist_item_removed
POST client-events/typing_end {"association":"Task","association_id":"t_photos_demo"} ! message_typing_end
POST client-events/typing_start {"association":"Task","association_id":"t_photos_demo"} ! message_typing_start
GET docs?project_id=p_website => { items: DocRecord[]; hasMore: boolean }
POST docs {"project_id":"p_website","name":"Notes"} => { doc_id: Id } ! document_created
GET docs/ai/fields
GET docs/ai/html
POST docs/pdf
GET docs/personal => { items: DocRecord[]; hasMore: boolean }
POST docs/personal {"name":"Notes"} => { doc_id: Id } ! document_created
PUT docs/recover
GET docs/trash
GET docs/d_handbook => { id: Id; content: string; project: { id: Id }; comments: { items: unknown[] } }
PUT docs/d_handbook {"name":"New name"} ! document_edited
DELETE docs/d_handbook ! document_removed
POST docs/$docs/change {"changes_id":"c1","changes":{"content":"<p>x</p>"}} => { success: true } ! doc_change
PUT docs/$docs/labels {"labels":["$labels"]} ! document_edited
DELETE docs/$docs/labels {"labels":["$labels"]}
PUT docs/$docs/members {"members":[{"id":"m_ana_demo","permission":"view"}]} ! document_edited
DELETE docs/$docs/members {"members":["m_ana_demo"]} ! document_edited
PUT docs/$docs/move_to_project {"project_id":"p_roastery"} ! document_edited
GET docs/$docs/share_url => { url: string }
GET embeds?project_id=p_website => { items: EmbedRecord[]; hasMore: boolean }
POST embeds {"project_id":"p_website","url":"https://zidorizu.test","title":"Page"} => EmbedRecord ! embed_added project_module_added
GET embeds/$embeds => EmbedRecord
PUT embeds/$embeds {"title":"Numbers"} ! embed_edited project_module_updated
DELETE embeds/$embeds ! embed_removed project_module_removed
GET favorite_folders => { items: FavoriteFolderRecord[]; hasMore: boolean }
POST favorite_folders {"name":"Now"} ! favorite_folder_created
PUT favorite_folders/$favorite_folders {"name":"Later"} ! favorite_folder_edited
DELETE favorite_folders/$favorite_folders ! favorite_folder_removed
GET favorites => { items: FavoriteRecord[]; hasMore: boolean }
POST favorites {"type":"allTasks"} => FavoriteRecord ! favorite_created
PUT favorites/$favorites {"order":4} ! favorite_updated
DELETE favorites/$favorites ! favorite_removed
GET fields => { items: CustomFieldRecord[]; hasMore: boolean }
POST fields {"association":"task","type":"dropdown","name":"Size","options":[{"value":"Small","color":"#112233"}]} => { id: Id; options: unknown[] } ! custom_field_added
GET fields/$fields => CustomFieldRecord
PUT fields/$fields {"name":"Price"} ! custom_field_edited
DELETE fields/$fields ! custom_field_removed
POST fields/$fields/attach {"association":"milestone","project_id":"p_roastery"} => { id: Id; options: unknown[] } ! custom_field_added
POST fields/$fields/hide {"roles":["client"]} ! custom_field_edited
PUT fields/$fields/merge {"merge_fields":[]} ! custom_fields_merged
PUT fields/$dropdown/options {"options":[{"value":"Large","color":"#112233"}]} ! custom_field_edited
DELETE fields/$dropdown/options {"options":["o_cafe_1"]} ! custom_field_edited
PUT fields/$dropdown/options/o_shop_1 {"value":"Shop"} ! custom_field_edited
POST fields/$fields/reveal {"roles":["client"]}
GET files?project_id=p_website => { files: FileRecord[]; hasMore: boolean }
POST files?project_id=p_website +file => { files: FileRecord[] } ! file_added file_processed
DELETE files {"file_ids":["$files"]} ! files_removed
POST files/archive_download
POST files/import {"project_id":"p_website","files":[{"name":"Plan.pdf","url":"https://zidorizu.test/Plan.pdf"}]} ! file_added
PUT files/recover
GET files/trash
GET files/$files => FileRecord
PUT files/$files {"archived":true} => { data: FileRecord } ! file_edited
DELETE files/$files ! file_removed
POST files/$files/copy {"project_id":"p_roastery"} ! file_added
PUT files/$files/labels {"labels":["$labels"]} ! file_edited
DELETE files/$files/labels {"labels":["$labels"]}
GET folders?project_id=p_website&type=file => { items: FolderRecord[]; hasMore: boolean }
POST folders {"project_id":"p_website","folder_name":"New","type":"file"} => { id: Id } ! folder_added
GET folders/$folders => FolderRecord
PUT folders/$folders {"name":"Old"} ! folder_edited
DELETE folders/$folders ! folder_removed
GET forms => { items: FormRecord[]; hasMore: boolean }
POST forms {"project_id":"p_website","fields":[]} => { id: Id } ! form_created
PUT forms/recover
POST forms/response
GET forms/responses
GET forms/trash
GET forms/$forms => FormRecord
POST forms/$forms {"multi_submit":true} ! form_edited
DELETE forms/$forms ! form_removed
GET goal_groups => { data: GoalGroupRecord[]; hasMore: boolean }
POST goal_groups {"name":"Year"} => { id: Id } ! goal_group_created
GET goal_groups/$goal_groups => GoalGroupRecord
PUT goal_groups/$goal_groups {"name":"Years"} ! goal_group_updated
DELETE goal_groups/$goal_groups ! goal_group_removed
GET goals => { data: GoalRecord[]; hasMore: boolean }
POST goals {"name":"100 cafés"} => { id: Id; progress: unknown; source: unknown } ! goal_created
GET goals/$goals => GoalRecord
PUT goals/$goals {"name":"90 cafés"} ! goal_updated
DELETE goals/$goals ! goal_removed
PUT goals/$goals/members {"members":["m_ana_demo"]} ! goal_updated
DELETE goals/$goals/members {"members":["m_ana_demo"]}
PUT goals/$goals/milestones {"milestone_ids":["$milestones"]} ! goals_updated milestone_edited
DELETE goals/$goals/milestones {"milestone_ids":["$milestones"]} ! goals_updated
GET goals/$goals/tasks => { items: TaskRecord[]; hasMore: boolean }
PUT goals/$goals/tasks {"task_ids":["$tasks"]} ! goals_updated task_edited
DELETE goals/$goals/tasks {"task_ids":["$tasks"]} ! goals_updated
GET labels => { items: LabelRecord[]; hasMore: boolean }
POST labels {"name":"New","color":"#112233"} => { id: Id } ! label_created
PUT labels/recover
GET labels/trash
GET labels/$labels => LabelRecord
PUT labels/$labels {"name":"Old"} ! label_edited
DELETE labels/$labels ! label_removed
PUT labels/$labels/merge {"merge_labels":[]} ! labels_merged
GET members => { items: UserRecord[]; hasMore: boolean }
GET members/story_points
GET members/m_ana_demo => UserRecord
POST members/m_ana_demo
PUT members/m_ana_demo {"role":"manager"} ! role_changed user_updated
DELETE members/m_ana_demo ! member_removed project_kicked
PUT members/$members/labels {"labels":["$labels"]} ! member_label_added
DELETE members/$members/labels {"labels":["$labels"]} ! member_label_removed
GET messages?task_id=t_photos_demo => { messages: MessageRecord[]; has_more: boolean }
POST messages {"chat_id":"$chats","text":"Hello","type":"text"} => { data: MessageRecord } ! message_added
POST messages/email {"message_id":"$messages","emails":"a@b.test"}
GET messages/last?chat_ids=$chats => { messages: MessageRecord[] }
POST messages/see {"messages":["$messages"]} => { message_ids: Id[] }
GET messages/$messages => MessageRecord
PUT messages/$messages {"text":"Better"} ! message_edited
DELETE messages/$messages ! message_removed
POST messages/$messages/hear => { message_ids: Id[] }
POST messages/$messages/reactions {"reaction":":tada:"} ! message_edited
POST messages/$messages/see => { message_ids: Id[] }
GET milestones?project_ids=p_website => { items: MilestoneRecord[]; hasMore: boolean }
POST milestones {"project_id":"p_website","name":"Party"} => { id: Id } ! milestone_added
GET milestones/$milestones => MilestoneRecord
PUT milestones/$milestones {"name":"Idea"} => MilestoneRecord ! milestone_edited
DELETE milestones/$milestones ! milestone_removed tasks_archived
POST milestones/$milestones/archive {"archived":true} ! milestone_archived
PUT milestones/$milestones/assignees {"assignees":["m_ana_demo"]} ! milestone_edited
DELETE milestones/$milestones/assignees {"assignees":["m_ana_demo"]}
POST milestones/ms_design/clone ! milestone_added task_added
GET milestones/$milestones/fields => CustomFieldValue[]
PUT milestones/$milestones/fields/$fields {"value":"x"} ! milestone_edited
POST milestones/$milestones/hide {"roles":["client"]} ! milestone_edited
PUT milestones/$milestones/move_to_project {"project_id":"p_roastery"} ! milestone_edited
POST milestones/$milestones/reveal {"roles":["client"]}
PUT milestones/$milestones/tasks {"tasks":["$tasks"]} ! task_edited
DELETE milestones/$milestones/tasks {"tasks":["$tasks"]} ! task_edited
GET notifications => { items: NotificationRecord[]; hasMore: boolean }
DELETE notifications {"notifications_ids":["$notifications"]} ! notification_remove notifications_count_updated
GET notifications/count => TeamNotificationsCountRecord[]
POST notifications/read {"notifications_ids":["$notifications"]} ! notification_read notifications_count_updated
POST notifications/read-all ! notification_read notifications_count_updated
POST notifications/unread {"notifications_ids":["$notifications"]} ! notification_unread notifications_count_updated
PUT project-resource/$module {"order":3} ! project_module_updated
GET projects => { projects: ProjectRecord[]; hasMore: boolean }
POST projects {"name":"Kiosk"} => ProjectRecord & { project_id: Id } ! project_added
PUT projects/recover
GET projects/trash
GET projects/$projects => ProjectRecord
PUT projects/$projects {"name":"Shop"} ! project_edited
DELETE projects/$projects ! project_removed
GET projects/$projects/activity => { activities: ProjectActivityRecord[]; hasMore: boolean }
POST projects/$projects/clone {"name":"Second shop"} => { project: ProjectRecord } ! project_added
PUT projects/$projects/custom_field_order {"custom_fields_order":"[]"} ! project_edited
GET projects/$projects/fields => CustomFieldValue[]
PUT projects/$projects/fields/$fields {"value":1} ! project_edited
POST projects/$projects/integration {"provider":"google"} ! project_edited
PUT projects/$projects/integration {"provider":"google"} ! project_edited
DELETE projects/$projects/integration {"provider":"google"}
POST projects/$projects/invite {"invitees":[{"email":"new@zidorizu.test","role":"regular"}]} => { invited: Id[] } ! project_added project_edited user_updated
POST projects/p_roastery/invite_existing {"invitees":[{"email":"guest@zidorizu.test","role":"client"}]} => { invited: Id[] } ! project_added project_edited user_updated
POST projects/$projects/join ! project_edited
POST projects/$projects/leave ! member_removed project_kicked
PUT projects/p_everyday/modules {"module":"milestones"} ! project_edited project_module_updated
DELETE projects/p_website/modules {"module":"files"} ! project_edited project_module_updated
PUT projects/$projects/rollup {"rollups":[{}]} ! project_edited
DELETE projects/$projects/rollup {"rollup":{}} ! project_edited
POST projects/$projects/start ! project_start
PUT projects/$projects/transfer {"member_id":"m_ana_demo"} ! project_edited
GET roles => RoleRecord[]
POST roles {"name":"Barista","permissions":[]} => { role: RoleRecord } ! role_created
PUT roles/permission/$roles {"permission":"editTask"} ! role_permission_added
DELETE roles/permission/$roles/editTask ! role_permission_removed
GET roles/$roles => RoleRecord
PUT roles/$roles {"name":"Barista"} ! role_updated
DELETE roles/$roles ! role_removed
GET rules => { items: RecursionRuleRecord[]; hasMore: boolean }
POST rules {"task_id":"t_photos_demo","type":"date","schedule":{"d":[2]}} => { id: Id } ! rule_created
GET rules/$rules => RecursionRuleRecord
PUT rules/$rules {"till":"2034-05-02T09:00:00.000Z"} ! rule_edited
DELETE rules/$rules ! rule_removed
GET state => UserStateRecord
POST state/chats {"ids":["$chats"]}
POST state/order {"projects_order":{"p_website":1}}
POST state/subteams {"ids":["$subteams"]}
POST state/subteams/$subteams {"collapsed":true}
POST state/time_report {"range":null,"selected_projects":[]}
GET subteams => { subteams: SubteamRecord[]; hasMore: boolean }
POST subteams {"name":"Side shows"} => { id: Id } ! subteam_created
GET subteams/$subteams => SubteamRecord
PUT subteams/$subteams {"name":"Main shows"} ! subteam_edited
DELETE subteams/$subteams?projects=true ! project_removed subteam_removed
POST subteams/$subteams/leave ! subteam_kicked
PUT subteams/$subteams/members {"members_ids":["m_guest_demo"]} ! subteam_added subteam_edited
DELETE subteams/$subteams/members {"members_ids":["m_ana_demo"]} ! subteam_edited subteam_kicked
POST subteams/$subteams/transfer {"member_id":"m_ana_demo"} ! subteam_edited
GET task_groups?project_id=p_website => { items: TaskGroupRecord[]; hasMore: boolean }
POST task_groups {"project_id":"p_website","name":"Waiting"} => { task_group: TaskGroupRecord } ! task_group_added
GET task_groups/$task_groups => TaskGroupRecord
PUT task_groups/$task_groups {"name":"Later","order":2} ! task_group_edited task_groups_reorder
DELETE task_groups/$task_groups ! task_group_removed tasks_archived
PUT task_groups/$task_groups/assignees {"assignees":["m_ana_demo"]} ! task_group_edited
DELETE task_groups/$task_groups/assignees {"assignees":["m_ana_demo"]}
POST task_groups/$task_groups/clone ! task_added task_group_added
POST task_groups/$task_groups/hide {"roles":["client"]} ! task_group_edited
POST task_groups/$task_groups/move {"target":"$review"} ! task_edited
POST task_groups/$task_groups/reveal {"roles":["client"]}
GET tasks?project_id=p_website&include_subtasks=true => { tasks: TaskRecord[]; hasMore: boolean }
POST tasks {"project_id":"p_website","name":"New"} => TaskRecord ! task_added
DELETE tasks {"task_ids":["$tasks"]} ! task_removed
POST tasks/archive {"task_ids":["$tasks"],"archived":true} ! tasks_archived
POST tasks/batch [{"project_id":"p_website","name":"A"},{"name":"B"}] ! task_added
POST tasks/complete {"task_ids":["$tasks"],"completed":true} ! task_edited
POST tasks/move {"task_ids":["$tasks"],"to":{"type":"task_group","id":"$task_groups"},"order":2} ! task_edited tasks_reorder
GET tasks/personal => { tasks: TaskRecord[]; hasMore: boolean }
POST tasks/personal {"name":"Nap"} => TaskRecord ! task_added
GET tasks/$tasks => TaskRecord
PUT tasks/$tasks {"due_date":null} ! task_edited
DELETE tasks/$tasks ! task_removed
POST tasks/$tasks/archive {"archived":true} ! task_archived
PUT tasks/$tasks/assignees {"assignees":["m_jonas_demo"]} ! task_edited
DELETE tasks/$tasks/assignees {"assignees":["m_ana_demo"]} ! task_edited
POST tasks/$tasks/clone {} ! task_added
POST tasks/$tasks/complete {"completed":true} ! task_edited
PUT tasks/t_launch_demo/documents {"document_id":"$personal"} ! task_edited
DELETE tasks/t_launch_demo/documents {"document_id":"d_handbook"} ! task_edited
GET tasks/$tasks/fields => CustomFieldValue[]
PUT tasks/$tasks/fields/$fields {"value":7} ! task_edited
POST tasks/$tasks/hide {"roles":["client"]} ! task_edited
PUT tasks/$tasks/labels {"labels":["$supplier"]} ! task_edited
DELETE tasks/$tasks/labels {"labels":["$labels"]} ! task_edited
POST tasks/$tasks/link_task {"tasks":["t_invoice_demo"]} ! task_edited
DELETE tasks/$tasks/link_task {"tasks":["t_launch_demo"]} ! task_edited
PUT tasks/$tasks/milestone {"milestone_id":null} ! task_edited
POST tasks/$tasks/moveOrder/v2 {"to":{"type":"task_group","id":"$task_groups"},"order":1.5} => TaskRecord ! task_edited tasks_reorder
POST tasks/t_invoice_demo/reveal {"roles":["client"]} ! task_edited
GET tasks_layouts => { items: TasksViewRecord[]; hasMore: boolean }
POST tasks_layouts {"type":"myTasks","name":"Mine"} => TasksViewRecord ! tasks_layout_added
PUT tasks_layouts/$tasks_layouts {"name":"Ours"} => TasksViewRecord ! tasks_layout_edited
DELETE tasks_layouts/$tasks_layouts ! tasks_layout_removed
PUT teams {"name":"Tidewater"} ! team_edited
DELETE teams {"user":false} ! team_deleted
POST teams/check/iprange {"ipAddress":"::1"}
GET teams/details
POST teams/invite {"invitees":[{"email":"new@zidorizu.test","role":"client"}]} => { invited: Id[] } ! user_updated
POST teams/leave ! member_left
PUT teams/saml/toggle {"enable":true} ! team_edited
POST teams/transfer {"member_id":"m_ana_demo","role":"manager"} ! role_changed team_edited
GET templates => { templates: ProjectTemplateRecord[]; hasMore: boolean }
POST templates {"name":"Kiosk"} => { template: ProjectTemplateRecord } ! project_template_added
POST templates/addTemplate
GET templates/ai/task
POST templates/migrate/$templates
GET templates/public/$templates => TemplateRecord
PUT templates/recover
GET templates/resource_children?type=task&resource_id=$tasks => { resources: unknown[] }
GET templates/trash
GET templates/v2 => { items: TemplateRecord[]; hasMore: boolean }
PUT templates/v2/$templates {"name":"Order"} ! template_edited
GET templates/$templates => TemplateRecord & { json: unknown }
PUT templates/$templates {"name":"Order"} ! template_edited
DELETE templates/$templates ! template_removed
POST templates/task {"name":"Order","json":{}} => { id: Id } ! template_created
GET time?type=running => { records: TimeEntryRecord[]; hasMore: boolean }
POST time {"project_id":"p_website","task_id":"t_photos_demo","start_date":"2024-05-02T09:00:00.000Z","end_date":"2024-05-02T10:00:00.000Z"} => { id: Id } ! time_record_added
GET time/duration
POST time/start {"project_id":"p_website","task_id":"t_photos_demo"} => { id: Id } ! time_tracking_start time_tracking_stop
GET time/$time => TimeEntryRecord
PUT time/$time {"description":"x"} ! time_record_edited
DELETE time/$time ! time_record_removed
POST time/$time/stop ! time_tracking_stop
GET user-statuses => { items: UserStatusRecord[]; hasMore: boolean }
POST user-statuses {"name":"Lunch","emoji":"sandwich","online":false} => { resource: UserStatusRecord } ! user_status_created
GET user-statuses/$statuses => UserStatusRecord
PUT user-statuses/$statuses {"name":"Late lunch"} ! user_status_edited
DELETE user-statuses/$statuses ! user_status_removed
GET users/me?type=team => UserRecord
GET users/me/calendars => { calendars: ConnectedCalendarRecord[]; hasMore: false }
POST users/me/calendars {"calendars":[{"provider":"google","calendarId":"primary","type":"sync"}]} ! connected_calendars_added
DELETE users/me/calendars {"calendars":[{"provider":"google","calendarId":"primary","type":"view"}]} ! connected_calendars_deleted
GET users/me/events?from=2024-05-02T09:00:00.000Z => { events: SocketEventFrame[]; hasMore: boolean }
PUT users/me/settings {"type":"task","action":"assign","transport":"mobile"} ! notification_settings_change
DELETE users/me/settings {"type":"task","action":"assign","transport":"mobile"} ! notification_settings_change
PUT users/me/status {"name":"Lunch","emoji":"sandwich","online":false} ! user_status_created
GET users/me/subscriptions => Id[]
DELETE users/social
POST webex/create {"chat_id":"$chats","topic":"x"} => { meeting: { webLink: string } } ! chat_edited
GET webex/signature
POST zoom/create {"chat_id":"$chats","topic":"x"} => { meeting: { start_url: string } } ! chat_edited
GET zoom/signature
POST tasks/$tasks/subscribe => { data: unknown } ! user_subscribed
DELETE tasks/$tasks/subscribe => { data: unknown } ! user_unsubscribed
GET google/calendars => { items: ExternalCalendarRecord[] }
POST google/calendars {"summary":"Work"}
GET google/calendars/primary => ExternalCalendarRecord
GET google/calendars/primary/events => { items: CalendarEventRecord[] }
POST google/calendars/primary/events {"summary":"Tea"} => { id: Id }
PUT google/calendars/primary/events/event0 {"summary":"Tea"}
DELETE google/calendars/primary/events/event0
DELETE google/calendars/primary/sync_events
POST google/calendars/primary/watch
DELETE google/calendars/primary/watch
`;
