// What the service takes, as its own description of the calls says: for each route the token ("none": it may still
// bring the team's along), then the fields of the query, of a JSON body or of a form. " | " parts two ways to use one
// route, "list" stands for a body that is a JSON list.
export const contract = `
GET accounts: account; query user offset limit | team; query offset limit team
POST accounts: account,given; json provider token code access_token access_token_secret url sso | team; json provider token code team
DELETE accounts/{id}: account,team
GET accounts/{id}/token: account,team
GET annotations: team; query file_id offset limit
POST annotations: team; json type file_id geometry timestamp text
GET annotations/{id}: team
PUT annotations/{id}: team; json geometry timestamp
DELETE annotations/{id}: team
GET api/members/basicinfo: team,given
GET api/team: team,given
GET api/team/available-teams: account,given
GET api/team/saml_url: team; query team_url
POST api/webhooks: team; json app_id endpoint event
GET api/webhooks/{id}: team; query offset limit
PUT api/webhooks/{id}: team; json event
DELETE api/webhooks/{id}: team; json app_id
GET apps: team; query offset limit
POST apps: team; json name description scopes redirect_urls
PUT apps/authenticate/{id}: team,given
GET apps/{id}: team,given
PUT apps/{id}: team; json name description scopes redirect_urls
DELETE apps/{id}: team
POST auth/apple: none; json idToken nonce email name
POST auth/check_email: none; json email
POST auth/invite/accept: none; json name email password token code theme language time_format
POST auth/invite/check: none; json token
POST auth/logout: given,team; json expire_tokens
GET auth/microsoft: none; query code
POST auth/password/forgot: none; json email
POST auth/password/reset: none; json password token email
POST auth/signin: none; json email password
POST auth/signin/2fa_token: none; json token email password
POST auth/signup: none; form email code name password avatar language time_format theme webex_token zoom_user_id
POST auth/slack: given; json slackToken
GET auth/tokens: account
GET automations: team; query projectId offset limit
POST automations: team; json projectId name color trigger action
GET automations/{id}: team
PUT automations/{id}: team; json projectId name color trigger action disabled
DELETE automations/{id}: team
POST batch: team; json requests
GET chats: team; query project_id offset limit
POST chats: team; json type project_id message_id name description member_ids
GET chats/{id}: team
PUT chats/{id}: team; json name description
DELETE chats/{id}: team; query force
POST chats/{id}/leave: team
PUT chats/{id}/members: team; json members
DELETE chats/{id}/members: team; json members
POST chats/{id}/mute: team
POST chats/{id}/pin: team; json message_id
POST chats/{id}/unmute: team
POST checklists: team; json task_id name
GET checklists/{id}: team
POST checklists/{id}: team; list
PUT checklists/{id}: team; json name order
DELETE checklists/{id}: team
PUT checklists/{id}/{item_id}: team; json name completed order
DELETE checklists/{id}/{item_id}: team
GET docs: team; query project_id folder_id parent_doc_id offset limit
POST docs: team; json project_id parent_doc_id type subtype name content access_type external_id googleAccessToken private folder_id folder_stack order template_id
GET docs/ai/fields: team; query prompt language
GET docs/ai/html: team; query prompt fields language
POST docs/pdf: team; json html filename
GET docs/personal: team; query offset limit
POST docs/personal: team; json project_id parent_doc_id type subtype name content access_type external_id googleAccessToken private folder_id folder_stack order template_id
PUT docs/recover: team; json items
GET docs/trash: team; query offset limit
GET docs/{id}: team
PUT docs/{id}: team; json name content force archived folder_id folder_stack multipage order access_type
DELETE docs/{id}: team
POST docs/{id}/change: team; json changes_id changes member_id
PUT docs/{id}/labels: team; json labels
DELETE docs/{id}/labels: team; json labels
PUT docs/{id}/members: team; json members
DELETE docs/{id}/members: team; json members
PUT docs/{id}/move_to_project: team; json project_id folder_id folder_stack
GET docs/{id}/share_url: team
GET embeds: team; query project_id offset limit
POST embeds: team; json project_id url title
GET embeds/{id}: team
PUT embeds/{id}: team; json url title
DELETE embeds/{id}: team
GET fields: team; query offset limit
POST fields: team; json association type name description roles currency options expression dates cost_per_hour tracking_type project_id save
GET fields/{id}: team
PUT fields/{id}: team; json name description association currency cost_per_hour tracking_type expression dates
DELETE fields/{id}: team; json projectId
POST fields/{id}/attach: team; json association project_id
POST fields/{id}/hide: team; json roles
PUT fields/{id}/merge: team; json merge_fields
PUT fields/{id}/options: team; json options
DELETE fields/{id}/options: team; json options
PUT fields/{id}/options/{option_id}: team; json value color
POST fields/{id}/reveal: team; json roles
GET files: team; query project_id folder_id task_id user_id type offset limit
POST files: team; query project_id task_id doc_id folder_id; form files folder_stack
DELETE files: team; json file_ids
POST files/archive_download: team; json file_ids folder_ids
POST files/import: team; json project_id task_id doc_id files folder_id folder_stack
PUT files/recover: team; json items
GET files/trash: team; query offset limit
GET files/{id}: team
PUT files/{id}: team; json archived folder_id folder_stack annotations_task_id
DELETE files/{id}: team
POST files/{id}/copy: team; json project_id task_id
PUT files/{id}/labels: team; json labels
DELETE files/{id}/labels: team; json labels
GET folders: team; query project_id folder_id type offset limit
POST folders: team; json project_id folder_name parent_folder type folder_stack
GET folders/{id}: team
PUT folders/{id}: team; json project_id name parent_folder folder_stack
DELETE folders/{id}: team
GET forms: team; query project_id offset limit
POST forms: team; json automation project_id target_task_group_id target_list_id meta success multi_submit fields
PUT forms/recover: team; json items
POST forms/response: team,given; form answer
GET forms/responses: team; query form_id
GET forms/trash: team; query offset limit
GET forms/{id}: team,given
POST forms/{id}: team; json automation target_task_group_id target_list_id meta success multi_submit fields
DELETE forms/{id}: team
GET goal_groups: team; query offset limit
POST goal_groups: team; json name description
GET goal_groups/{id}: team
PUT goal_groups/{id}: team; json name description
DELETE goal_groups/{id}: team
GET goals: team; query offset limit
POST goals: team; json name description goal_group access_type end_date members source track_metric target
GET goals/{id}: team
PUT goals/{id}: team; json name description goal_group access_type end_date members source track_metric target
DELETE goals/{id}: team
PUT goals/{id}/members: team; json members
DELETE goals/{id}/members: team; json members
PUT goals/{id}/milestones: team; json milestone_ids
DELETE goals/{id}/milestones: team; json milestone_ids
GET goals/{id}/tasks: team; query offset limit
PUT goals/{id}/tasks: team; json task_ids
DELETE goals/{id}/tasks: team; json task_ids
GET members: team; query offset limit
GET members/story_points: team; query from to
GET members/{id}: team
POST members/{id}: team; query project_id
PUT members/{id}: team; json role story_points_capacity
DELETE members/{id}: team; query project_id only_projects
PUT members/{id}/labels: team; json labels
DELETE members/{id}/labels: team; json labels
GET messages: team; query chat_id message_id task_id file_id entity_key annotation_id limit before_date after_date before_id after_id
POST messages: team; form chat_id message_id task_id file_id entity_key annotation_id doc_id text type url file external_files plenor_files doc_attachment hidden audio_duration
POST messages/email: team; json message_id emails context_text
GET messages/last: team; query chat_ids
POST messages/see: team; json messages
GET messages/{id}: team
PUT messages/{id}: team; form text file hide_link_preview
DELETE messages/{id}: team
POST messages/{id}/hear: team
POST messages/{id}/reactions: team; json reaction
POST messages/{id}/see: team
GET milestones: team; query project_id project_ids goal_id is_list offset limit
POST milestones: team; json project_id task_group_id name description start end dependency hidden isTaskGroup is_list template_id goal_id
GET milestones/{id}: team
PUT milestones/{id}: team; json name description start end dependency color is_list order
DELETE milestones/{id}: team
POST milestones/{id}/archive: team; json archived
PUT milestones/{id}/assignees: team; json assignees
DELETE milestones/{id}/assignees: team; json assignees
POST milestones/{id}/clone: team
GET milestones/{id}/fields: team
PUT milestones/{id}/fields/{field_id}: team; json value
POST milestones/{id}/hide: team; json roles
PUT milestones/{id}/move_to_project: team; json project_id
POST milestones/{id}/reveal: team; json roles
PUT milestones/{id}/tasks: team; json tasks
DELETE milestones/{id}/tasks: team; json tasks
PUT project-resource/{id}: team; json order name hidden_for disabled
GET projects: team; query archived offset limit
POST projects: team; form name milestones task_groups logo template_id offset_date subteam_id access_type disabled default_tasks_view project_type
PUT projects/recover: team; json items
GET projects/trash: team; query offset limit
GET projects/{id}: team
PUT projects/{id}: team; form name nice_id description logo color archived subteam_id access_type default_tasks_view auto_milestones milestones_rollup query_all_files hide_users_from_guests disabled_widgets hidden_taskboard_fields hidden_list_columns list_columns_order
DELETE projects/{id}: team
GET projects/{id}/activity: team; query offset limit
POST projects/{id}/clone: team; json cloneMembers cloneGuests cloneTasks cloneMilestones cloneDocs cloneDiscussions name initials invitees
PUT projects/{id}/custom_field_order: team; json custom_fields_order task_custom_fields_order milestone_custom_fields_order
GET projects/{id}/fields: team
PUT projects/{id}/fields/{field_id}: team; json value
POST projects/{id}/integration: team; json provider externalProjectId type labelId url
PUT projects/{id}/integration: team; json provider externalId type labelId disabled
DELETE projects/{id}/integration: team; json provider
POST projects/{id}/invite: team; json invitees
POST projects/{id}/invite_existing: team; json invitees
POST projects/{id}/join: team
POST projects/{id}/leave: team
PUT projects/{id}/modules: team; json module
DELETE projects/{id}/modules: team; json module
PUT projects/{id}/rollup: team; json rollups
DELETE projects/{id}/rollup: team; json rollup
POST projects/{id}/start: team
PUT projects/{id}/transfer: team; json member_id
GET roles: team; query offset limit
POST roles: team; json name permissions initial_screen
PUT roles/permission/{id}: team; json permission
DELETE roles/permission/{id}/{permission}: team
GET roles/{id}: team
PUT roles/{id}: team; json name permissions initial_screen
DELETE roles/{id}: team
GET rules: team; query project_id offset limit
POST rules: team; json task_id milestone_id type trigger schedule till cron bi_weekly options fields prompt recur_on_date_only
GET rules/{id}: team
PUT rules/{id}: team; json type trigger schedule till cron bi_weekly options fields prompt recur_on_date_only
DELETE rules/{id}: team
GET sso_accounts: account; query user offset limit
DELETE sso_accounts/{id}: account
GET state: team
POST state/chats: team; json ids
POST state/order: team; json projects_order subteams_order
POST state/subteams: team; json ids
POST state/subteams/{id}: team; json auto_order collapsed enable_notifications_order visible
POST state/time_report: team; json range selected_projects
GET subteams: team; query offset limit
POST subteams: team; form name logo members
GET subteams/{id}: team
PUT subteams/{id}: team; form name owner logo
DELETE subteams/{id}: team; query projects
POST subteams/{id}/leave: team
PUT subteams/{id}/members: team; json members_ids
DELETE subteams/{id}/members: team; json members_ids
POST subteams/{id}/transfer: team; json member_id
GET task_groups: team; query project_id project_ids offset limit
POST task_groups: team; json project_id name order
GET task_groups/{id}: team
PUT task_groups/{id}: team; json name color order milestone_id rollup
DELETE task_groups/{id}: team
PUT task_groups/{id}/assignees: team; json assignees
DELETE task_groups/{id}/assignees: team; json assignees
POST task_groups/{id}/clone: team
POST task_groups/{id}/hide: team; json roles
POST task_groups/{id}/move: team; json target
POST task_groups/{id}/reveal: team; json roles
GET tasks: team; query project_id project_ids member_id created_by completed_by task_group_id task_id milestone_id goal_id meeting_id completed archived subtasks include_subtasks from to completed_from completed_to order order_milestone offset limit
POST tasks: team; json project_id task_group_id task_id milestone_id name description assignees labels fields due_date start_date reminder story_points meeting_ids template_id goal_id add_to_top order order_milestone
DELETE tasks: team; json project_id task_ids archived
POST tasks/archive: team; json task_ids project_id task_group_id archived
POST tasks/batch: team; list
POST tasks/complete: team; json task_ids completed task_group
POST tasks/move: team; json task_ids to order
GET tasks/personal: team; query offset limit
POST tasks/personal: team; json project_id task_group_id task_id milestone_id name description assignees labels fields due_date start_date reminder story_points meeting_ids template_id goal_id add_to_top order order_milestone
GET tasks/{id}: team
PUT tasks/{id}: team; json name description due_date start_date reminder task_group_id task_id order dependency completed archived story_points meeting_ids assignees labels embed_url banner
DELETE tasks/{id}: team
POST tasks/{id}/archive: team; json archived
PUT tasks/{id}/assignees: team; json assignees
DELETE tasks/{id}/assignees: team; json assignees
POST tasks/{id}/clone: team; json task_group_id
POST tasks/{id}/complete: team; json completed
PUT tasks/{id}/documents: team; json document_id
DELETE tasks/{id}/documents: team; json document_id
GET tasks/{id}/fields: team
PUT tasks/{id}/fields/{field_id}: team; json value
POST tasks/{id}/hide: team; json roles
PUT tasks/{id}/labels: team; json labels
DELETE tasks/{id}/labels: team; json labels
POST tasks/{id}/link_task: team; json tasks
DELETE tasks/{id}/link_task: team; json tasks
PUT tasks/{id}/milestone: team; json milestone_id
POST tasks/{id}/moveOrder/v2: team; json to order
POST tasks/{id}/reveal: team; json roles
GET tasks_layouts: team; query project_id offset limit
POST tasks_layouts: team; json type project_id config is_pinned is_shared is_auto_save is_default name
PUT tasks_layouts/{id}: team; json config is_shared is_default is_pinned name
DELETE tasks_layouts/{id}: team
GET teams: account,given; query offset limit | team,given; query current
POST teams: account; form url name logo chatDisabled client_chat_disabled signup user_theme
PUT teams: team; json/form url cname name logo chatDisabled client_chat_disabled ignore_weekends login_policy time_tracking_provider valid_ip_range saml_login_url saml_logout_url saml_sso_cert allowed_domains clients_default_language members_default_language team_opening_hours team_closing_hours team_timezone edit_others_messages_enabled
DELETE teams: team; json user
GET teams/access/{url}: given
POST teams/check/iprange: team; json ipAddress
GET teams/details: team
POST teams/invite: team; json invitees
POST teams/join: account; json team_ids
POST teams/leave: team
GET teams/linked_teams: account,given; query offset limit
PUT teams/saml/toggle: team; json enable
POST teams/transfer: team; json member_id role
GET templates: team; query category limit offset
POST templates: team; json name description options type project_id
POST templates/addTemplate: team; json resource_id name
GET templates/ai/{type}: team; query prompt language
POST templates/migrate/{id}: team
GET templates/public/{id}: team,given
PUT templates/recover: team; json items
GET templates/resource_children: team; query type resource_id
GET templates/trash: team; query offset limit
GET templates/v2: team; query type offset limit
PUT templates/v2/{id}: team; json name description json
GET templates/{id}: team
PUT templates/{id}: team; json name description json
DELETE templates/{id}: team
POST templates/{type}: team; json name description resource_id fields json children options
GET users/me: account,team,given; query type
PUT users/me: account; json/form tz tz_offset tz_iana theme name avatar email password trello_token team_id tour_passed help_skipped date_format time_format week_start language notificationSettings
DELETE users/me: account
GET users/me/calendars: team
POST users/me/calendars: team; json calendars
DELETE users/me/calendars: team; json calendars
PUT users/me/email: account; json email password
GET users/me/events: team; query from limit offset
GET users/me/linked_accounts: account; query offset limit
POST users/me/linked_accounts: account; json password account_email account_password
DELETE users/me/linked_accounts: account; json account_email password
PUT users/me/password: account; json new_password old_password
PUT users/me/settings: team; json type action transport
DELETE users/me/settings: team; json type action transport
PUT users/me/status: team; json name emoji online start_date end_date mute_notifications
GET users/me/subscriptions: team
DELETE users/social: team; query provider
GET users/sso_providers/{email}: team
POST verify: none; json email device_code recaptcha_token campaign
POST verify/check: none; json code email
POST verify/invited: none; json email
POST webex/create: team; json chat_id topic
GET webex/signature: team; query meeting_id role
POST zoom/create: team; json chat_id topic type settings
GET zoom/signature: team; query meeting_id role
POST {association}/{id}/subscribe: team
DELETE {association}/{id}/subscribe: team
GET {provider}/calendars: team; query offset limit
POST {provider}/calendars: team; json summary
GET {provider}/calendars/{id}: team
GET {provider}/calendars/{id}/events: team; query pageToken
POST {provider}/calendars/{id}/events: team; json start end summary description
PUT {provider}/calendars/{id}/events/{event_id}: team; json start end summary description
DELETE {provider}/calendars/{id}/events/{event_id}: team
DELETE {provider}/calendars/{id}/sync_events: team
POST {provider}/calendars/{id}/watch: team
DELETE {provider}/calendars/{id}/watch: team
GET favorite_folders: team; query offset limit
POST favorite_folders: team; json name
PUT favorite_folders/{id}: team; json order name
DELETE favorite_folders/{id}: team
GET favorites: team; query offset limit
POST favorites: team; json type project_id resource_id name folder_id
PUT favorites/{id}: team; json order name folder_id
DELETE favorites/{id}: team
GET labels: team; query offset limit
POST labels: team; json name color type
PUT labels/recover: team; json items
GET labels/trash: team; query offset limit
GET labels/{id}: team
PUT labels/{id}: team; json name color
DELETE labels/{id}: team
PUT labels/{id}/merge: team; json merge_labels
GET notifications: team; query limit offset unread_only filters triggered_by
DELETE notifications: team; json notifications_ids
GET notifications/count: team
POST notifications/read: team; json notifications_ids
POST notifications/read-all: team
POST notifications/unread: team; json notifications_ids
GET time: team; query project_id task_id user_id start_date end_date type include_subtasks offset limit
POST time: team; json project_id task_id start_date end_date description
GET time/duration: team; query project_id task_id user_ids start end
POST time/start: team; json project_id task_id description
GET time/{id}: team
PUT time/{id}: team; json start end task_id description
DELETE time/{id}: team
POST time/{id}/stop: team
GET user-statuses: team; query offset limit
POST user-statuses: team; json name emoji online start_date end_date mute_notifications save
GET user-statuses/{id}: team
PUT user-statuses/{id}: team; json name emoji online start_date end_date mute_notifications
DELETE user-statuses/{id}: team
`;
